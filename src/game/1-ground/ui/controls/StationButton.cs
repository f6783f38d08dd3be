using Tollaven.Engine;

namespace Tollaven;

/// <summary>The normal button, with a text, an icon or both.</summary>
public class StationButton : Button
{
    readonly StationUISurface surface;
    readonly PictureView picture;
    readonly Row row;
    readonly Label text;
    float textSize, radius, hiddenFoot;
    Style style;

    public StationButton(string text = "", Style style = Style.Buy, Action? clicked = null)
        : base(null, text == "" ? "Button" : text)
    {
        this.style = style;
        textSize = style is Style.Tab or Style.Selected ? StationUITheme.TabSize : StationUITheme.ActionSize;
        HitMargin = new(8, 14);
        surface = Add(new StationUISurface(style));
        picture = new PictureView { Active = false, Sizing = Sizing.Visible, Width = textSize * 1.35f };
        this.text = new(text, StationUITheme.TextOn(style, textSize)) { Grow = 1, Active = text != "" };
        row = Add(new Row { Gap = 10, Along = 0.5f, Content = { picture, this.text } });
        Add(new ButtonFeel(this, surface));
        if (clicked != null)
            Clicked.Add(clicked);
        StateChanged.Add(_ => Restyle());
        Restyle();
    }

    /// <summary>The English text, as it is written in the table.</summary>
    public string Text
    {
        get => text.Text;
        set
        {
            text.Text = value;
            text.Active = value != "";
        }
    }

    /// <summary>The name of an icon, or "" for none. Without a text, the icon is centred.</summary>
    public string Icon
    {
        set
        {
            picture.Active = value != "";
            picture.Picture = value == "" ? null : StationUITheme.Icon(value);
        }
    }

    /// <summary>For pictures that are not icons, such as products or people.</summary>
    public PictureView Picture => picture;
    /// <summary>Adds an element after the text, such as a price.</summary>
    public T AddAfterText<T>(T part) where T : Element => row.Add(part);
    public float IconSize { set => picture.Width = value; }

    public float TextSize
    {
        set
        {
            textSize = value;
            Restyle();
        }
    }

    public float Radius
    {
        set
        {
            radius = value;
            Restyle();
        }
    }

    /// <summary>Height of the part at the bottom that is hidden behind something else, for example behind the page of a tab.</summary>
    public float HiddenFoot
    {
        set
        {
            hiddenFoot = value;
            Restyle();
        }
    }

    public Style Style
    {
        set
        {
            if (style == value)
                return;
            style = value;
            Restyle();
        }
    }

    /// <summary>For tabs and options. The selected one is golden.</summary>
    public bool Selected { set => Style = value ? Style.Selected : Style.Tab; }

    /// <summary>An action whose key presses the button, too. The key is shown on the button.</summary>
    public string Key { init => Add(new ButtonKey(this, value)); }

    void Restyle()
    {
        var isOff = State == ControlState.Disabled;
        surface.Finish = StationUITheme.Finish(style, radius, State);
        var side = MathF.Max(18, textSize / 2);
        row.Padding = new(side, 8, side, 12 + hiddenFoot);
        var letters = StationUITheme.TextOn(style, textSize);
        text.Style = isOff ? letters with { Outline = 0 } : letters;
    }
}
