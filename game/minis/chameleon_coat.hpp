// The chameleon's three coats. Now and then it changes into another one; care and illness can ask for one.
#pragma once

class mini;

class chameleon_coat {
public:
    explicit chameleon_coat(mini& mini) : mini_(mini) {}

    void put_on();                         // with the skin; nothing on any other mini
    void change_to(int coat = 0);          // 1 to 3; 0: another one
    void keep_changing(bool on);
    int current() const { return to_; }    // 0: it has none
    void step();                           // of a change, once a frame

private:
    mini& mini_;
    int from_ = 0, to_ = 0;                // the same: nothing changes
    float change_ = 0;                     // 0 to 1
};
