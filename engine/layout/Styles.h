#pragma once

#include <pugixml.hpp>

struct LayoutProblem;

// Styles let many elements in layout files share the same attributes and children. They are defined in content/styles. For example,
//
//     <Button style="primary" width="420" height="120"> <Sprite name="button"/> <Label text="$text"/> </Button>
//
// gives these attributes and children to every <Button style="primary"> in a layout. Attributes set in the layout override those of the
// style. The element's own children come after those of the style.
//
// - "$text" stands for the attribute `text` of the element in the layout. The definition can set a default, such as text="OK". Without
//   either, the child with "$text" is left out.
// - A definition without `style` applies to all elements of the class, including those with a style.
// - like="primary" in a definition adds everything that the style "primary" defines.
// - Subclasses inherit the styles of their base class.
//
// The same files also name colours, for use in all layouts:
//
//     <Colour name="ink" value="#3B3557"/>
class Styles
{
public:
    static bool Apply(pugi::xml_node element);    // adds what the element's style defines; returns false if there is no such style
    static std::string ColourNamed(std::string_view name);    // returns a hex value such as "#3B3557", or "" if the name is unknown
    static const std::vector<LayoutProblem>& Problems();      // returns the syntax errors in the style files
    static void Forget();                                     // empties the cache, so that changed files are read again
};
