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
        caption = Add(new Label(plan.Caption, plain)).Around(0, 22, 280, 40);
        price = Add(new Label("", Bold(44, Colour.White).ThinPurple())).Around(0, -24, 260, 54);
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
