using Tollaven.Engine;

namespace Tollaven;

/// <summary>A label that speaks the player's language, also after he changes it.</summary>
public class LocalizedText : Label
{
    string key;
    object[] args;

    public LocalizedText(string english, TextStyle style, params object[] args) : base("", style, english)
    {
        (key, this.args) = (english, args);
        Apply();
        Add(new Follower(this));
    }

    public string Key => key;

    /// <summary>Another text of the table, with what its placeholders stand for.</summary>
    public void Set(string english, params object[] args)
    {
        (key, this.args) = (english, args);
        Apply();
    }

    public void Apply() => Text = key == "" ? "" : args.Length == 0 ? Loc.T(key) : Loc.F(key, args);

    sealed class Follower(LocalizedText label) : Component
    {
        protected override void Enabled()
        {
            Loc.Changed.Add(label.Apply);
            label.Apply();
        }

        protected override void Disabled() => Loc.Changed.Remove(label.Apply);
    }
}
