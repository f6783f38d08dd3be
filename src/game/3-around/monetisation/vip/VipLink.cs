using Tollaven.Engine;

namespace Tollaven;

/// <summary>A link to a web page in the VIP window.</summary>
sealed class VipLink : Button
{
    public VipLink(string text, string key, TextStyle style, Func<string> address, bool underlined = false)
        : base(() => WebPage.Open(address()), text)
    {
        var words = Add(new Row { Anchor = Anchor.Centre, Gap = 16, Padding = new(0, 6), Content = { new Label(text, style) } });
        if (underlined)
        {
            words.Add(new Chevron(style.Colour) { Size = new(0.7f * style.Size) });
            words.Add(new Panel(VipLook.Rule) { Floats = true, Anchor = Anchor.BottomSide, Height = 3 });
        }
        words.Add(new KeyCap(key)).Order = 0;
        Add(new ButtonKey(this, key, shown: false));
        Add(new ButtonFeel(this));
    }
}
