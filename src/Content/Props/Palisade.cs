using System.Numerics;
using Content.Land;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// The ring of 432 sharpened stakes, tied by two rows of rope. Where a way leaves the arena its stakes are not gone: they
/// are the two wings of a gate and stand open.
/// </summary>
public sealed class Palisade(Ground ground, Theme theme, Detail detail)
{
    public const int Stakes = 432;
    private const int GateStakes = 14;
    private static readonly float[] RopeHeights = [.52f, 1.3f];
    private static readonly Vector3 Rope = new(.56f, .47f, .33f);

    private readonly record struct Spot(Vector3 Foot, Vector3 Outward, Vector3 Side, bool InGate);

    /// <summary>The bearings, in stakes, at whose middle a gate stands.</summary>
    public int[] Gates { get; init; } = [15, 232];

    /// <summary>Where one passes through the ring.</summary>
    public IEnumerable<Vector3> Passages => Gates.Select(gate => Ring(gate - .5f).Foot);

    public IEnumerable<Shape> Build() =>
        ParallelEnumerable.Range(0, 18).Select(part => Stretch(part * Stakes / 18, (part + 1) * Stakes / 18)).Append(Gateways());

    private Shape Stretch(int from, int to)
    {
        Shape shape = new();
        for (int number = from; number < to; number++)
        {
            Spot spot = Stand(number);
            Stake(shape, spot, new Dice(number + 555));
            Spot next = Stand(number + 1);
            if (next.InGate == spot.InGate && Vector3.Distance(next.Foot, spot.Foot) < .7f)
                foreach (float height in RopeHeights)
                    Tie(shape, spot, next, height);
        }
        return shape;
    }

    private Shape Gateways()
    {
        Shape shape = new();
        foreach (int gate in Gates)
        {
            Vector3 left = Ring(gate - GateStakes / 2 - .4f).Foot, right = Ring(gate + GateStakes / 2 - .6f).Foot, middle = (left + right) / 2;
            Matrix4x4 frame = Matrix4x4.CreateWorld(middle with { Y = ground.Height(middle.X, middle.Z) }, -middle, Vector3.UnitY);
            new Gate(shape, frame, Vector3.Distance(left, right) / 2, theme).Build();
        }
        return shape;
    }

    private static Spot Ring(float number)
    {
        float bearing = Tau * number / Stakes;
        Vector3 outward = new(Sin(bearing), 0, Cos(bearing));
        return new(outward * Ground.FenceRadius, outward, new(outward.Z, 0, -outward.X), false);
    }

    /// <summary>Where a stake stands: in the ring, or in a gate's wing that turns about the wing's outer stake.</summary>
    private Spot Stand(int number)
    {
        Spot spot = Ring(number);
        foreach (int gate in Gates)
        {
            int off = number - gate;
            if (off < -GateStakes / 2 || off >= GateStakes / 2)
                continue;
            bool left = off < 0;
            Spot hinge = Ring(gate + (left ? -GateStakes / 2 : GateStakes / 2 - 1));
            Quaternion swing = Quaternion.CreateFromAxisAngle(Vector3.UnitY, left ? -1.9f : 1.75f);
            Vector3 Turned(Vector3 way) => Vector3.Transform(way, swing);
            spot = new(hinge.Foot + Turned(spot.Foot - hinge.Foot), Turned(spot.Outward), Turned(spot.Side), InGate: true);
        }
        return spot;
    }

    private void Stake(Shape shape, Spot spot, Dice dice)
    {
        float lean = spot.InGate ? 0 : 1;
        Vector3 axis = Vector3.Normalize(Vector3.UnitY + (spot.Outward * dice.Between(.06f, .17f) + spot.Side * dice.Around(.05f)) * lean);
        float thick = dice.Between(.165f, .22f), height = dice.Between(1.5f, 2.15f);
        if (theme.Burnt > 0 && dice.Next() < .3f)
            height *= dice.Between(.35f, .8f);
        Vector3 foot = spot.Foot + spot.Outward * dice.Around(.05f);
        foot.Y = ground.Height(foot.X, foot.Z) - .2f;
        Vector3 wood = theme.Weathered(Vector3.Lerp(new(.37f, .29f, .22f), new(.5f, .43f, .35f), dice.Next()) * dice.Between(.8f, 1.06f));

        const uint sides = 5;
        ReadOnlySpan<(float Up, float Girth, float Light)> rings =
            detail.Fine ? [(0, 1.08f, .45f), (.5f, 1, .9f), (1, .92f, 1)] : [(0, 1.08f, .55f), (1, .92f, 1)];
        Vector3 bow = (spot.Side * dice.Around(.03f) + spot.Outward * dice.Around(.03f)) * 4;
        float twist = dice.Next() * Tau;
        uint first = (uint)shape.Vertices.Length;
        foreach ((float up, float girth, float light) in rings)
            for (int side = 0; side < sides; side++)
            {
                float angle = twist + Tau * side / sides, reach = thick * girth * (1 + .12f * Sin(angle * 2 + twist));
                Vector3 way = spot.Side * Cos(angle) + spot.Outward * Sin(angle), place = foot + axis * height * up + bow * up * (1 - up);
                shape.Point(place + way * reach, way, theme.Snowed(wood * light * (side % 2 == 0 ? .9f : 1.06f), way));
            }
        shape.Sleeve(first, (uint)rings.Length, sides);
        uint tip = shape.Point(foot + axis * (height + thick * dice.Between(2.2f, 3.2f)), axis, theme.Snowed(wood * 1.45f, axis));
        for (uint side = 0; side < sides; side++)
            shape.Face(tip - sides + side, tip - sides + (side + 1) % sides, tip);
    }

    /// <summary>A length of rope on the inner side, from the middle of one stake to the next; it sags a little.</summary>
    private void Tie(Shape shape, Spot from, Spot to, float height)
    {
        Vector3 rope = theme.Weathered(Rope), low = Vector3.UnitY * .09f;
        Vector3 start = Hold(from) - Vector3.UnitY * .06f * Noise.Hash((int)(from.Foot.X * 9), (int)(height * 9)), end = Hold(to);
        shape.Slab(start - low, end - low, end, start, -from.Outward, theme.Snowed(rope, Vector3.UnitY * .5f), rope * .6f);

        Vector3 Hold(Spot spot) =>
            spot.Foot + spot.Outward * (.12f * height - .2f) + Vector3.UnitY * (ground.Height(spot.Foot.X, spot.Foot.Z) + height);
    }
}
