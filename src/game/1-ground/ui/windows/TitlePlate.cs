using Tollaven.Engine;

namespace Tollaven;

/// <summary>The plate at the upper edge of a window. It can have an icon and a second line.</summary>
public sealed class TitlePlate : Column
{
    readonly Label title, subTitle;
    readonly PictureView picture;

    public TitlePlate(string text) : base("Title")
    {
        Padding = new(26, 10, 26, 14);
        title = new(text, StationUITheme.TextOn(Style.Header, StationUITheme.TitleSize));
        subTitle = new("", StationUITheme.Text(TextRole.Caption, light: true)) { Active = false };
        picture = new PictureView { Active = false, Sizing = Sizing.Visible, Width = 64 };
        Add(new Row { Gap = 12, Grow = 1, Along = 0.5f, Content = { picture, title } });
        Add(subTitle);
        this.On(Style.Header);
    }

    public string Text { set => title.Text = value; }

    public string SubTitle
    {
        set
        {
            subTitle.Text = value;
            subTitle.Active = value != "";
        }
    }

    public string Icon
    {
        set
        {
            picture.Picture = StationUITheme.Icon(value);
            picture.Active = true;
        }
    }
}
