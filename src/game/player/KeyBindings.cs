using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Which keys do what. Everything that can be pressed has one, since the mouse is busy looking around. A button shows the first of its keys.
/// </summary>
public static class KeyBindings
{
    static readonly (string Action, string[] Keys)[] actions =
    [
        // the HUD
        ("shop", ["Tab"]),
        ("harbour", ["H"]),
        ("offer", ["O"]),
        ("vip", ["V"]),
        ("settings", ["P"]),
        ("tasks", ["T"]),
        ("end day", ["N"]),
        ("more cash", ["1"]),
        ("more energy", ["2"]),
        ("more chips", ["3"]),
        ("Deliver now", ["G"]),
        ("Deliver for a spot", ["B"]),
        ("Deliver fuel now", ["J"]),
        ("Deliver fuel for a spot", ["K"]),

        // with something in the hands
        ("cover", ["F"]),
        ("throw", ["Q"]),
        ("put back", ["X"]),

        // setting a price
        ("cheaper", ["A", "Left"]),
        ("dearer", ["D", "Right"]),
        ("set price", ["E", "Return"]),

        // at a counter, both rows of digits count
        .. Enumerable.Range(0, 10).Select(digit => ($"{digit}", (string[])[$"{digit}", $"Keypad {digit}"])),
        (".", [".", ",", "Keypad ."]),
    ];

    public static void Install(Input input)
    {
        foreach (var (action, keys) in actions)
            input.Keys[action] = keys;
    }
}
