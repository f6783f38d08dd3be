using Tollaven.Engine;

namespace Tollaven;

/// <summary>A button of a game's screen. A key presses it too, and it asks by itself whether it can be used.</summary>
public abstract class CasinoButton : Button
{
    /// <param name="key">The action of the key. Each kind of button shows its cap where it has room for it.</param>
    protected CasinoButton(string name, string key, Action action, Func<bool> usable) : base(null, name)
    {
        Add(new EachFrame(() => Disabled = !usable()));
        Add(new ButtonFeel(this));
        Add(new ButtonKey(this, key, shown: false));
        Clicked.Add(action);
    }
}
