#pragma once

#include <pugixml.hpp>

// The clothes of the interface: what elements of a kind have in common is told once, in content/styles.
//
//     <Button style="primary" width="420" height="120"> <Sprite name="button"/> <Label text="$text"/> </Button>
//
// gives every <Button style="primary"> these attributes, where it says none itself, and these children before its own.
// "$text" is what the element says as text; a child that asks for something unsaid is left out. like="primary" takes over what another style of the
// kind has. A style fits all classes that derive from the one it names.
//
//     <Colour name="ink" value="#3B3557"/>
//
// gives a colour a name for all layouts.
class Styles
{
public:
    static bool Dress(pugi::xml_node element);                // false when there is no such style
    static std::string ColourNamed(std::string_view name);    // empty if there is none
    static void Forget();
};
