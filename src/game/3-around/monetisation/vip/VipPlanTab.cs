using Tollaven.Engine;
using static Tollaven.VipLook;

namespace Tollaven;

/// <summary>One of the two plans in the VIP window, with its price.</summary>
sealed class VipPlanTab : Button
{
    static readonly TextStyle plain = Bold(30, Lavender), chosen = Bold(30, GoldTop);

    readonly Panel face;
    readonly Label caption, price;

    public VipPlanTab(VipPlan plan, string key, Action<VipPlan> select) : base(null, plan.Caption)
    {
        Plan = plan;
        face = Add(new Panel(Tab));
        caption = new(plan.Caption, plain) { Height = 40 };
        price = new("", Bold(44, Colour.White).ThinPurple()) { Height = 54 };
        Add(new Column { Along = 0.5f, Padding = new(15, 9, 15, 0), Content = { caption, price } });
        Add(new ButtonFeel(this, face));
        Add(new ButtonKey(this, key));
        Clicked.Add(() => select(plan));
    }

    public VipPlan Plan { get; }

    public void Show(bool isChosen)
    {
        (face.Finish, caption.Style) = isChosen ? (TabSelected, chosen) : (Tab, plain);
        price.Text = Services.Store.Price(Plan.Id) is [_, ..] text ? text : "-";
    }
}
