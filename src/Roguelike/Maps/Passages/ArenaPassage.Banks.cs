using Content.Props;

namespace Roguelike.Maps;

public partial class ArenaPassage
{
    /// <summary>Metres for which a side of the gorge stays high or low, and length of each ledge and piece of wall.</summary>
    private const float SegmentLength = 5, Piece = 2.5f;

    private const float Terrace = 1.32f;

    /// <summary>Metres by which the stakes lean outwards. A terrace begins beyond that, so that it doesn't stick through them.</summary>
    private const float Lean = .5f;

    /// <summary>
    /// Builds both sides of the gorge: split rock on one, a dry-stone wall below a terrace on the other. They change places twice.
    /// </summary>
    private void BuildSides(Colour grass)
    {
        // The rock begins on the side that has more room.
        var first = dice.Next() < .5f ? -1 : 1;
        if (RoomToSide(first, 0) < RoomToSide(-first, 0)) first = -first;
        if (!Spot.Exit)
            foreach (var side in Sides) CloseFenceGap(side);
        for (var part = 0; part < 3; part++)
            foreach (var side in Sides)
            {
                var from = .4f + SegmentLength * part;
                if (side * first > 0 == (part % 2 == 0)) BuildRockSide(side, from);
                else BuildWallSide(side, from, marked: part == 1, grass);
            }
        foreach (var side in Sides)
        {
            for (var z = .5f; z < 14.5f; z += 1.05f + .7f * dice.Next())
                Plant(kit.Tufts, new((2.1f + .3f * dice.Next()) * side, 0, z), .4f + .3f * dice.Next());
            for (var z = .4f; z < 14.5f; z += 1.4f + 1.2f * dice.Next())
                Boulder(new((2.12f + .35f * dice.Next()) * side, -.04f, z), .12f + .2f * dice.Next() * dice.Next(), .7f);
            for (var i = 0; i < 3; i++)
            {
                float z = GorgeLength * (.25f * i + .25f) + 1.5f * (dice.Next() - .5f), x = 7.7f + 2 * dice.Next();
                if (x + 1 < RoomToSide(side, z))
                    Plant(kit.Crest, new(x * side, -.3f, z), i == 1 ? .34f + .1f * dice.Next() : .4f + .12f * dice.Next());
            }
        }
    }

    /// <summary>Returns how many metres to this side belong to this passage: half the way to its neighbour.</summary>
    private float RoomToSide(float side, float along)
    {
        var room = float.PositiveInfinity;
        foreach (var other in neighbours)
        {
            var at = Spot.Mouth + Spot.Out * along;
            var apart = -other.Local(at).X * side;
            if (apart > 0) room = MathF.Min(room, apart / 2);
        }
        return room;
    }

    /// <summary>Adds a ledge between the mouth and the fence. Of two gates side by side, each has room for it only on its outer side.</summary>
    protected void CloseFenceGap(float side) => Stone(
        kit.Ledges, new((Spot.Exit ? 4.5f : 4.1f) * side, -.15f, .75f), Rotations.Euler(0, -90 + 16 * (dice.Next() - .5f), 0),
        new(.9f, 1.15f + .3f * dice.Next(), .78f));

    /// <summary>Stacks ledges in rows, each further back, and the last one with gaps.</summary>
    private void BuildRockSide(float side, float from)
    {
        for (var piece = 0; piece < 2; piece++)
        {
            float z = from + Piece * (piece + .5f), x = PassageLayout.HalfWidth + 1 + .22f * dice.Next();
            Ledge(new((x + .42f) * side, -.15f, z), 1.05f, deep: 1.4f);
            Ledge(new((x + .28f + .2f * dice.Next()) * side, 1.42f, z + .5f * (dice.Next() - .5f)), .95f + .1f * dice.Next());
            // Near the mouth the rock must stay below the gate's lintel.
            if (from > 1 && dice.Next() < .7f)
                Ledge(new((x + .55f + .2f * dice.Next()) * side, 2.95f, z + .8f * (dice.Next() - .5f)), .8f + .15f * dice.Next(), .55f);
        }

        void Ledge(Vector3 at, float size, float squat = 1, float deep = 1) => Stone(
            kit.Ledges, at, Rotations.Euler(0, 90 - 90 * side + 9 * (dice.Next() - .5f), 0), new(size * deep, squat, size));
    }

    /// <summary>Returns how far along the way the arena's stakes are passed, at this distance to its side.</summary>
    private float FenceDistance(float side)
    {
        const float ring = Palisade.Radius + Lean;
        var at = Spot.Mouth + side * new Vector3(Spot.Out.Z, 0, -Spot.Out.X);
        var ahead = Vector3.Dot(at, Spot.Out);
        return MathF.Sqrt(MathF.Max(ahead * ahead - at.LengthSquared() + ring * ring, 0)) - ahead;
    }

    private void BuildWallSide(float side, float from, bool marked, Colour grass)
    {
        const float edge = PassageLayout.HalfWidth + .45f, length = 1.6f;
        var room = RoomToSide(side, from + SegmentLength);
        var wide = MathF.Min(2.9f, room - edge);
        // The terrace begins behind the stakes, since it would hang over the arena otherwise.
        var begins = MathF.Max(from, MathF.Max(FenceDistance(edge * side), FenceDistance((edge + wide) * side)));
        for (var piece = 0; piece < 2; piece++)
        {
            var z = from + Piece * (piece + .5f);
            Wall(.48f, 90 - 90 * side, z);
            // Where no terrace leans on the wall, its back can be seen as well.
            if (z - Piece / 2 < begins) Wall(1, 90 + 90 * side, z);
            float x = PassageLayout.HalfWidth + 1 + 1.2f * dice.Next(), grows = z + Piece * (dice.Next() - .5f);
            Plant(kit.Tufts, new(x * side, Terrace, MathF.Max(grows, begins + .2f)), .5f + .3f * dice.Next());
        }
        // Near the mouth another gorge may be close, so there is less room for rock behind the wall.
        var (back, deep, squat) = from < 1 ? (2.6f, .65f, 1.08f) : (3.6f, 1.2f, 1.35f);
        if (PassageLayout.HalfWidth + back + deep < room)
            Stone(
                kit.Ledges,
                new(
                    (PassageLayout.HalfWidth + back) * side, -.4f,
                    MathF.Max(from + SegmentLength / 2, begins + length * (Ledges.Length / 2 + Ledges.Broken))),
                Rotations.Euler(0, 90 - 90 * side + 6 * (dice.Next() - .5f), 0), new(deep, squat + .2f * dice.Next(), length));
        var ends = from + SegmentLength + .05f;
        Ground(
            new((edge + wide / 2) * side, Terrace, (begins + ends) / 2), Rotations.About(Vector3.UnitX, 90), new(wide, ends - begins), grass);
        // Closes the ends of the terrace. Where the rock beside it is low, a player would otherwise look under it and out of the gorge.
        foreach (var (end, turn) in (ReadOnlySpan<(float, float)>)[(begins, 0), (ends, 180)])
            Visual(
                "Flank", Primitives.Quad, kit.Stone, new((edge + wide / 2) * side, Terrace / 2, end), Rotations.About(Vector3.UnitY, turn),
                new(wide, Terrace, 1)).Tint(Underground);
        if (marked)
            Stone(
                kit.Marks, new((PassageLayout.HalfWidth + 1.35f) * side, Terrace - .05f, from + SegmentLength / 2),
                Rotations.Euler(0, 90 * side, -9 * side), Vector3.One);

        void Wall(float back, float turn, float z) => Stone(
            kit.Walls, new((PassageLayout.HalfWidth + back) * side, -.02f, z), Rotations.Euler(0, turn + 2 * (dice.Next() - .5f), 0), Vector3.One);
    }
}
