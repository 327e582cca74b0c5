// The image folders of the resources: `dirs_def::ui + "coin_sprite.png"`.
#pragma once

#include <string>
#include <string_view>

namespace dirs_def {

// Names the resource folders as compile-time constants, so that a path is written as a folder plus
// a file name. A folder is only a view of a literal; adding a name to it makes a new string that
// owns its text. No separator is put between the two, so each path has to end with a slash. The
// folders are independent literals: one that lies inside another repeats the outer path.
struct folder {
    std::string_view path;
    operator std::string_view() const { return path; }
    friend std::string operator+(folder in, std::string_view file) { return std::string(in.path).append(file); }
};

// As a plain view it has no part in the folders' `+`; it is passed on as it is.
inline constexpr std::string_view shadow = "images/spine/zenko_shadow.png";  // a picture, not a folder

// `inline` gives all files that include this header the same object, and the literals behind the
// views last as long as the program.
inline constexpr folder hint{"images/minigames/hint/"};
inline constexpr folder gift{"images/objects/gift/"};
inline constexpr folder chairs{"images/objects/chairs/"};
inline constexpr folder windows{"images/objects/windows/"};
inline constexpr folder effects{"images/effects/"};
inline constexpr folder spine{"images/spine/"};
// Lies inside `spine`, but isn't derived from it: if that folder moves, both lines change. The
// same holds for the folders within `ui`, `hall` and `classroom`.
inline constexpr folder fur{"images/spine/fur/"};
inline constexpr folder christmas{"images/christmas/"};
inline constexpr folder ui{"images/ui/"};
inline constexpr folder reskin{"images/ui/reskin/"};
inline constexpr folder buttons{"images/ui/buttons/"};
inline constexpr folder hearts{"images/ui/hearts/"};
inline constexpr folder popups{"images/ui/popups/"};
inline constexpr folder medal{"images/ui/medal/"};
inline constexpr folder wardrobe{"images/rooms/wardrobe/"};
inline constexpr folder hall{"images/rooms/hall/"};
inline constexpr folder toilet{"images/rooms/hall/toilet/"};
inline constexpr folder xmas_tree{"images/rooms/hall/xmas_tree/"};
inline constexpr folder artroom{"images/rooms/artroom/"};
inline constexpr folder paints{"images/rooms/artroom/paints/"};
inline constexpr folder clouds{"images/rooms/artroom/clouds/"};
// Pictures of a minigame lie under "minigames", apart from those of the room it belongs to;
// `fruits` below is the gym's own folder.
inline constexpr folder mg_fruits{"images/minigames/artroom/mg_fruits/"};
inline constexpr folder mg_painting{"images/minigames/artroom/mg_painting_coloring/"};
inline constexpr folder classroom{"images/rooms/classroom/"};
inline constexpr folder stickers{"images/rooms/classroom/stickers/"};
inline constexpr folder terrarium{"images/rooms/classroom/terrarium/"};
inline constexpr folder globe{"images/rooms/classroom/globe/"};
inline constexpr folder plant{"images/rooms/classroom/plant/"};
inline constexpr folder chalk_board{"images/rooms/classroom/chalk_board/"};
inline constexpr folder cupboard_items{"images/rooms/classroom/cupboard_items/"};
// This and the next three lie under "minigames" as well, unlike the classroom folders above them.
inline constexpr folder alphabet{"images/minigames/classroom/alphabet_items/"};
inline constexpr folder geometry{"images/minigames/classroom/mg_geometry/"};
inline constexpr folder geometry_shapes{"images/minigames/classroom/mg_geometry/shapes_3d/"};
inline constexpr folder math{"images/minigames/classroom/mg_math/"};
inline constexpr folder musicroom{"images/rooms/musicroom/"};
inline constexpr folder instruments{"images/rooms/musicroom/instruments/"};
inline constexpr folder makeup{"images/rooms/musicroom/makeup/"};
inline constexpr folder cases{"images/rooms/musicroom/cases/"};
inline constexpr folder confetti{"images/rooms/musicroom/confetti/"};
inline constexpr folder cafeteria{"images/rooms/cafeteria/"};
inline constexpr folder food{"images/rooms/cafeteria/food/"};
inline constexpr folder trash{"images/rooms/cafeteria/trash/"};
// Part of the cafeteria's folder, while `toilet` is in the hall's.
inline constexpr folder bathroom{"images/rooms/cafeteria/bathroom/"};
inline constexpr folder drink_machine{"images/rooms/cafeteria/drink_machine/"};
inline constexpr folder clock{"images/rooms/cafeteria/clock/"};
inline constexpr folder fridge{"images/rooms/cafeteria/fridge/"};
inline constexpr folder gym{"images/rooms/gym/"};
inline constexpr folder gym_snow{"images/rooms/gym/snow/"};
inline constexpr folder board{"images/rooms/gym/board/"};
inline constexpr folder toys{"images/rooms/gym/toys/"};
inline constexpr folder trees{"images/rooms/gym/trees/"};
inline constexpr folder fruits{"images/rooms/gym/fruits/"};
// The same path is spelled out in def_potions.cpp for the potions' pictures, so the two must
// change together.
inline constexpr folder potion_making{"images/minigames/chemistry/potion_making/"};
inline constexpr folder chemistryroom{"images/rooms/chemistryroom/"};
inline constexpr folder potions_shop{"images/potions_shop/"};
inline constexpr folder biologyroom{"images/rooms/biologyroom/"};

}  // namespace dirs_def
