using Tollaven.Engine;

namespace Tollaven;

/// <summary>A button on the screen of a casino game. It has a key, and checks in every frame whether it can be used.</summary>
public abstract class CasinoButton : Button
{
    /// <param name="key">The key's action. Subclasses decide where on the button the key is shown.</param>
    protected CasinoButton(string name, string key, Action action, Func<bool> usable) : base(null, name)
    {
        Add(new EachFrame(() => Disabled = !usable()));
        Add(new ButtonFeel(this));
        Add(new ButtonKey(this, key, shown: false));
        Clicked.Add(action);
    }
}
