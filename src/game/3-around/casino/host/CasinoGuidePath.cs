/*
 * Keeps a route from the player's feet to a destination and draws it anew in each LateUpdate while
 * the node is active. Show stores the goal and empties the route, which makes the next LateUpdate
 * search for a path. FindRoute turns the path's corners into a rounded line, LayChevrons walks
 * that line backwards from the destination, and LayMark draws the ring, column and arrow if a mark
 * is set. The nodes to follow are null until Show has run, so the path is created inactive.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Shows the player the way. Chevrons flow along the ground from their feet to the destination, which can also be marked by a column of
/// light.
/// </summary>
public sealed class CasinoGuidePath : Component
{
    const float Spacing = 0.85f, ChevronWidth = 1, ChevronLength = 0.66f, Lift = 0.07f, MostTilt = 0.16f;
    const float FlowSteps = 1.5f; // chevrons per second
    const float DestinationFade = 0.6f, FeetFade = 1.2f;
    const int MaxChevrons = 180;
    const float RouteInterval = 0.25f, RouteStep = 0.3f, CornerRadius = 1.6f;
    const float ColumnHeight = 34, ColumnWidth = 3.6f, RingSize = 3.6f, ArrowWidth = 2.7f, ArrowLength = 3.4f;

    static readonly Colour yellow = new(1, 0.8f, 0.08f), gold = new(1, 0.84f, 0.3f);

    readonly List<Vector3> corners = [], route = [];
    FacingMesh chevrons = null!, ring = null!, column = null!, arrow = null!;
    Node feet = null!, viewer = null!;
    Vector3 destination, routedFrom, across = Vector3.UnitX;
    Vector3? mark;
    bool reachDestination;
    float arrowHeight, clock, nextRoute;

    /// <summary>The path from the player's feet to the destination. Empty if there is none.</summary>
    public IReadOnlyList<Vector3> Trail => route;

    static WalkMap Map => CasinoHostNavigation.Map;
    static Gait Gait => CasinoHostNavigation.Gait;

    public static CasinoGuidePath Create(Node parent)
    {
        CasinoGuideLook.Install(Game.App.Look);
        var node = new Node("Casino guide path") { Active = false, Clock = Game.App.Real };
        var path = node.Add(new CasinoGuidePath
        {
            chevrons = new(node.Add(new Node("Chevrons")), CasinoGuideLook.Chevron, MaxChevrons),
            ring = new(node.Add(new Node("Ground ring")), CasinoGuideLook.Ring, 1),
            column = new(node.Add(new Node("Light column")), CasinoGuideLook.Column, 1),
            arrow = new(node.Add(new Node("Arrow")), CasinoGuideLook.Arrow, 1),
        });
        parent.Add(node);
        return path;
    }

    /// <param name="reach">True if the trail continues to the exact destination, even if nobody can stand there.</param>
    public void Show(Node playerFeet, Node playerEye, Vector3 groundDestination, bool reach)
    {
        feet = playerFeet;
        viewer = playerEye;
        destination = groundDestination;
        reachDestination = reach;
        mark = null;
        // With the route empty, this lets the next LateUpdate search at once. The clock itself
        // runs on, so the flow and the pulsing don't start over.
        nextRoute = 0;
        Node.Active = true;
        route.Clear();
    }

    public void Show(Node playerFeet, Node playerEye, Vector3 groundDestination, Vector3 markPoint, float arrowHeightOverGround)
    {
        // Has to come first, because it clears the mark that is set next.
        Show(playerFeet, playerEye, groundDestination, reach: true);
        // Only the height is taken from the walkable ground, so the mark stays exactly above or
        // below the given point. Without ground within 1.5 m, it keeps its own height.
        mark = Map.Nearest(markPoint, Gait, 1.5f, out var ground) ? markPoint.Flat(ground.Y) : markPoint;
        arrowHeight = arrowHeightOverGround;
    }

    public void Hide()
    {
        Node.Active = false;
        route.Clear();
    }

    protected override void LateUpdate()
    {
        clock += Clock.Delta;
        // A route is replaced only after the feet have moved more than 0.3 m, and at most every
        // 0.25 s. If there is none, the search is repeated at that interval even while the player
        // stands still.
        if (clock >= nextRoute && (route.Count == 0 || Vector3.Distance(feet.WorldPosition, routedFrom) > RouteStep))
        {
            (routedFrom, nextRoute) = (feet.WorldPosition, clock + RouteInterval);
            FindRoute();
        }
        LayChevrons();
        LayMark();
    }

    void FindRoute()
    {
        // Cleared before the first return, so a failed search leaves no old trail behind.
        route.Clear();
        // In town, the player can get to places where nobody else walks. From there, the trail leads straight back to the nearest walkable
        // ground.
        if (!Map.Nearest(destination, Gait, 3, out var end) ||
            !Map.Nearest(routedFrom, Gait, CasinoHostNavigation.IsInTown ? 16 : 1, out var start))
            return;
        var found = Map.Path(start, end, Gait, corners);
        if (found == Route.None)
            return;
        corners.Insert(0, start);
        if (Geometry.FlatDistance(routedFrom, start) > 1)
            corners.Insert(0, routedFrom);
        // A partial route isn't extended, as it ends before the walkable point nearest to the
        // destination.
        if (reachDestination && found == Route.Complete && Geometry.FlatDistance(destination, end) > 0.3f)
            corners.Add(destination.Flat(end.Y));

        route.Add(corners[0]);
        for (var i = 1; i < corners.Count - 1; i++)
            Round(corners[i - 1], corners[i], corners[i + 1]);
        route.Add(corners[^1]);
    }

    void Round(Vector3 before, Vector3 corner, Vector3 after)
    {
        var (back, on) = (Vector3.Distance(corner, before), Vector3.Distance(corner, after));
        // At most 45 percent of the shorter side, so the curves of two neighbouring corners can't
        // overlap. Sides of 2 m and 10 m give 0.9 m. A corner that coincides with a neighbour
        // gives 0 and is left out, which also avoids dividing by zero below.
        var radius = MathF.Min(CornerRadius, 0.45f * MathF.Min(back, on));
        if (radius < 1e-4f)
            return;
        var (from, to) = (Vector3.Lerp(corner, before, radius / back), Vector3.Lerp(corner, after, radius / on));
        // A quadratic curve in seven points, which starts and ends on the two sides. Its middle
        // point is a quarter from, half corner and a quarter to.
        for (var i = 0; i <= 6; i++)
            route.Add(Vector3.Lerp(Vector3.Lerp(from, corner, i / 6f), Vector3.Lerp(corner, to, i / 6f), i / 6f));
    }

    /// <summary>Counts the chevrons from the destination, so that they stay in place when the route changes at the player's end.</summary>
    void LayChevrons()
    {
        chevrons.Begin();
        // Distance of the first chevron from the destination. It shrinks from 0.85 m towards 0 and
        // then jumps back, just as the second chevron reaches 0.85 m, so the flow looks endless.
        // At clock 0.5, the phase is 0.75 and next is about 0.21 m.
        var next = Spacing * (1 - clock * FlowSteps % 1);
        var walked = 0f;
        var count = 0;
        for (var i = route.Count - 1; i > 0; i--)
        {
            var length = Geometry.FlatDistance(route[i], route[i - 1]);
            // next is never behind walked here unless the limit is reached, so a segment without
            // length is skipped and length is never 0 in the divisions.
            for (; next < walked + length && count < MaxChevrons; next += Spacing, count++)
            {
                var middle = Vector3.Lerp(route[i], route[i - 1], (next - walked) / length);
                var way = (route[i] - route[i - 1]).Flat() / length;
                var ahead = way * ChevronLength / 2;
                // On a kerb, a chevron lies on the higher side.
                var ground = MathF.Max(Map.HeightAt(middle + ahead) ?? middle.Y, Map.HeightAt(middle - ahead) ?? middle.Y);
                var fromFeet = (middle - feet.WorldPosition).Flat();
                // Chevrons fade out over the last 0.6 m before the destination. At the feet, they
                // are invisible up to 0.6 m away and reach full strength at 1.8 m.
                var opacity = MathF.Min(next / DestinationFade, fromFeet.Length() / FeetFade - 0.5f);
                // Distant chevrons are tilted up. If they lay flat, the player would see them almost edge on.
                var tip = Vector3.UnitY * Math.Clamp((Vector3.Dot(fromFeet, way) - 3) * 0.02f, 0, MostTilt);
                // tip is in both the middle and the half length, so it cancels out at the rear
                // edge and counts twice at the front. From 11 m ahead, the front is raised by 0.32
                // m.
                Quad(chevrons, middle.Flat(ground + Lift) + tip, ahead + tip, Vector3.Cross(Vector3.UnitY, way) * ChevronWidth / 2,
                    yellow.Fade(Math.Clamp(opacity, 0, 1)));
            }
            walked += length;
        }
        chevrons.End();
    }

    void LayMark()
    {
        ring.Begin();
        column.Begin();
        arrow.Begin();
        if (mark is { } foot)
        {
            var up = Vector3.UnitY;
            // Turns the column and arrow towards the viewer around the vertical axis. When the
            // viewer is almost above the mark, the last direction is kept, because a vector near
            // zero gives none.
            if ((foot - viewer.WorldPosition).Flat() is var way && way.Length() > 0.1f)
                across = Vector3.Normalize(Vector3.Cross(up, way));
            var radius = RingSize / 2 * (1 + 0.07f * MathF.Sin(3.2f * clock));
            Quad(ring, foot + up * Lift, Vector3.UnitZ * radius, Vector3.UnitX * radius, gold);
            Quad(column, foot + up * ColumnHeight / 2, up * ColumnHeight / 2, across * ColumnWidth / 2, gold.Fade(0.9f));
            var bob = 0.32f * MathF.Sin(2.6f * clock);
            // Both half axes are negated, which turns the arrow upside down without mirroring it.
            // The height is that of its middle, so the tip is 1.7 m lower, give or take the bob of
            // 0.32 m.
            Quad(arrow, foot + up * (arrowHeight + bob), -up * ArrowLength / 2, -across * ArrowWidth / 2, yellow);
        }
        ring.End();
        column.End();
        arrow.End();
    }

    /// <summary>
    /// top and right are half extents, from the middle to the edges. The corners go round from the
    /// top left.
    /// </summary>
    static void Quad(FacingMesh mesh, Vector3 middle, Vector3 top, Vector3 right, Colour colour) =>
        mesh.Add(middle + top - right, middle + top + right, middle - top + right, middle - top - right, colour);
}
