using Tollaven.Engine;

namespace Tollaven;

/// <summary>A button of the theme with a text, an icon or both. It gives way under the finger and lights up under the mouse.</summary>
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
        StateChanged.Add(_ => Dress());
        Dress();
    }

    /// <summary>English, as it stands in the table.</summary>
    public string Text
    {
        get => text.Text;
        set
        {
            text.Text = value;
            text.Active = value != "";
        }
    }

    /// <summary>A name from the icons, or "" for none. Alone it takes the middle.</summary>
    public string Icon
    {
        set
        {
            picture.Active = value != "";
            picture.Picture = value == "" ? null : StationUITheme.Icon(value);
        }
    }

    /// <summary>For pictures that are no icons: products, people.</summary>
    public PictureView Picture => picture;
    /// <summary>Puts something after its text, such as what it costs.</summary>
    public T Beside<T>(T part) where T : Element => row.Add(part);
    public float IconSize { set => picture.Width = value; }

    public float TextSize
    {
        set
        {
            textSize = value;
            Dress();
        }
    }

    public float Radius
    {
        set
        {
            radius = value;
            Dress();
        }
    }

    /// <summary>So much of it stands behind something else, as a tab behind its paper.</summary>
    public float HiddenFoot
    {
        set
        {
            hiddenFoot = value;
            Dress();
        }
    }

    public Style Style
    {
        set
        {
            if (style == value)
                return;
            style = value;
            Dress();
        }
    }

    /// <summary>For tabs and choices: the chosen one is golden.</summary>
    public bool Selected { set => Style = value ? Style.Selected : Style.Tab; }

    /// <summary>The action that presses it, too. Its key stands on the button while the player uses mouse and keys.</summary>
    public string Key { init => Add(new ButtonKey(this, value)); }

    void Dress()
    {
        var isOff = State == ControlState.Disabled;
        surface.Finish = StationUITheme.Finish(style, radius, State);
        var side = MathF.Max(18, textSize / 2);
        row.Padding = new(side, 8, side, 12 + hiddenFoot);
        var letters = StationUITheme.TextOn(style, textSize);
        text.Style = isOff ? letters with { Outline = 0 } : letters;
    }
}
