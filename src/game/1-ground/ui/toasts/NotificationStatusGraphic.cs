using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The symbol on a toast. It shows the kind of message to players who can't tell the colours apart.</summary>
public sealed class NotificationStatusGraphic : Shape
{
    NotificationKind kind;

    public void SetKind(NotificationKind value)
    {
        if (kind == value)
            return;
        kind = value;
        Redraw();
    }

    protected override void Draw(Pen pen, Vector2 size)
    {
        var width = 0.09f * MathF.Min(size.X, size.Y);
        switch (kind)
        {
            case NotificationKind.Warning:
                Stroke(0.12f, 0.86f, 0.5f, 0.14f);
                Stroke(0.5f, 0.14f, 0.88f, 0.86f);
                Stroke(0.88f, 0.86f, 0.12f, 0.86f);
                Stroke(0.5f, 0.42f, 0.5f, 0.61f);
                Stroke(0.5f, 0.74f, 0.5f, 0.75f);
                break;
            case NotificationKind.Error:
                Ring(8);
                Stroke(0.36f, 0.36f, 0.64f, 0.64f);
                Stroke(0.36f, 0.64f, 0.64f, 0.36f);
                break;
            case NotificationKind.Success:
                Ring(32);
                Stroke(0.3f, 0.51f, 0.44f, 0.65f);
                Stroke(0.44f, 0.65f, 0.7f, 0.36f);
                break;
            default:
                Ring(32);
                Stroke(0.5f, 0.5f, 0.5f, 0.69f);
                Stroke(0.5f, 0.32f, 0.5f, 0.33f);
                break;
        }

        void Stroke(float fromX, float fromY, float toX, float toY) =>
            pen.Line([new Vector2(fromX, fromY) * size, new Vector2(toX, toY) * size], width, StationUITheme.Ink);

        void Ring(int sides)
        {
            for (var i = 0; i < sides; i++)
            {
                var (from, to) = (At(i), At(i + 1));
                Stroke(from.X, from.Y, to.X, to.Y);
            }
            Vector2 At(int corner)
            {
                var (sin, cos) = MathF.SinCos((corner + 0.5f) * MathF.Tau / sides);
                return new Vector2(0.5f) + new Vector2(cos, sin) * 0.39f;
            }
        }
    }
}
