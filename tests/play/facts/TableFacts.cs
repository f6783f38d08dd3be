using System.Numerics;

namespace Tollaven.Play;

/// <summary>About the casino table where the player sits.</summary>
sealed class TableFacts : IFacts
{
    public Fact[] All =>
    [
        new("table", _ => TableGame.Played switch
        {
            null => "none",
            { CanBet: true } => "betting",
            BlackjackGame { CanAct: true } => "turn",
            _ => "busy",
        }),
        new("stake", _ => TableGame.Played?.Stake ?? 0),
        new("pocket", _ => TableGame.Played?.Node is { } table && table.FindDeep("Ball") is { } ball
            ? table.Below().FirstOrDefault(node => node.Name.StartsWith("Pocket ", StringComparison.Ordinal) &&
                Vector3.Distance(node.WorldPosition, ball.WorldPosition) < 0.003f)?.Name["Pocket ".Length..] ?? "none"
            : "none"),
    ];
}
