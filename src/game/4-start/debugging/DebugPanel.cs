#if !SHIPPED
using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lists the debug options with their current values, and the reports that the game sends.</summary>
public sealed class DebugPanel : StationWindow
{
    const double Interval = 0.25;

    static readonly TextStyle
        entry = StationUITheme.Text(TextRole.Body, size: 24) with { Across = Align.Start },
        report = StationUITheme.Text(TextRole.Caption, size: 19) with
        { Across = Align.Start, Down = Align.End, Wrap = true, Marks = false, LeastSize = 0 };

    readonly List<(Label Label, Func<object?> Read)> values = [];
    readonly Label reports;

    /// <summary>Lets F1 open and close the panel from now on.</summary>
    public static void Install() => Game.Lasting.Add(new Node("Debug key")).Add(new Key());

    sealed class Key : Component
    {
        DebugPanel? panel;

        protected override void Update()
        {
            if (!App.Input.WasPressed("F1"))
                return;
            panel ??= Game.Lasting.Add(new DebugPanel());
            if (panel.IsOpen)
                panel.Close();
            else
                panel.Open();
        }
    }

    DebugPanel() : base("debug", "", new(1720, 960))
    {
        Level = CanvasLevels.Covers;
        var options = new ScrollList(8) { Width = 760, Grow = 0 };
        foreach (var category in Startup.DebugOptions.GroupBy(option => option.Category))
        {
            options.Content.Add(new Label(category.Key, StationUITheme.Text(TextRole.Tab) with { Across = Align.Start })
            { Height = 44, Verbatim = true });
            var buttons = options.Content.Add(new Grid(2) { Gap = new(8), Cell = new(0, 56) });
            foreach (var option in category)
            {
                if (option.Run != null)
                    buttons.Add(new StationButton(option.Title ?? option.Name, Style.Tab, option.Run) { TextSize = 24 });
                else
                    options.Content.Add(ValueRow(option));
            }
        }
        reports = new Label("", report) { Grow = 1, Verbatim = true, Clips = true };
        Content.Add(new Row { Grow = 1, Gap = 24, Content = { options, reports } });
    }

    Row ValueRow(DebugOption option)
    {
        var value = new Label("", entry with { Wrap = true, Lines = 2 }) { Width = option.Set == null ? 480 : 220, Verbatim = true };
        if (option.Value is { } read)
            values.Add((value, read));
        var title = new Label(option.Title ?? option.Name, entry) { Grow = 1, Verbatim = true };
        var row = new Row { Height = 52, Gap = 10, Padding = new(14, 4), Content = { title, value } }.On(Style.Row, 14);
        if (option.Set is not { } set)
            return row;
        var field = row.Add(new TextField(entry, "set") { Width = 170 });
        field.Done.Add(text =>
        {
            set(text);
            field.Text = "";
        });
        return row;
    }

    protected override void Opened() => Run(Refresh());

    IEnumerator<Wait> Refresh()
    {
        while (true)
        {
            foreach (var (label, read) in values)
                label.Text = Convert.ToString(read(), CultureInfo.InvariantCulture) is { Length: > 0 } text ? text : "-";
            reports.Text = string.Join('\n', Services.Reports.Lines.TakeLast(36));
            yield return Wait.Seconds(Interval);
        }
    }
}
#endif
