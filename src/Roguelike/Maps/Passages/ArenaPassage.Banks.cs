using Content.Props;

namespace Roguelike.Maps;

public partial class ArenaPassage
{
    /// <summary>Metres for which a side of the gorge stays rock or wall before the two change places.</summary>
    private const float SegmentLength = 5;

    /// <summary>Metres of each ledge and each piece of wall, of which a segment has two.</summary>
    private const float PieceLength = SegmentLength / 2;

    private const float TerraceHeight = 1.32f;

    /// <summary>Metres by which the stakes lean outwards. A terrace begins beyond that, so that it doesn't stick through them.</summary>
    private const float Lean = .5f;

    /// <summary>
    /// Builds both sides of the gorge: split rock on one, a dry-stone wall below a terrace on the other. They change places twice.
    /// </summary>
    private void BuildSides(Colour groundTint)
    {
        // The rock begins on the side that has more room.
        var rockSide = dice.Next() < .5f ? -1 : 1;
        if (RoomToSide(rockSide, 0) < RoomToSide(-rockSide, 0)) rockSide = -rockSide;
        if (!Spot.Exit)
            foreach (var side in Sides) CloseFenceGap(side);
        for (var segment = 0; segment < 3; segment++)
            foreach (var side in Sides)
            {
                var from = .4f + SegmentLength * segment;
                if (side * rockSide > 0 == (segment % 2 == 0)) BuildRockSide(side, from);
                else BuildWallSide(side, from, marked: segment == 1, groundTint);
            }
        // Tufts and pebbles at the feet of both sides, and a few firs above the rim where there is room.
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
            var point = Spot.Mouth + Spot.Out * along;
            var distance = -other.Local(point).X * side;
            if (distance > 0) room = MathF.Min(room, distance / 2);
        }
        return room;
    }

    /// <summary>Adds a ledge between the mouth and the fence. Of two gates side by side, each has room for it only on its outer side.</summary>
    protected void CloseFenceGap(float side)
    {
        var aside = (Spot.Exit ? 4.5f : 4.1f) * side;
        Stone(
            kit.Ledges, new(aside, -.15f, .75f), Rotations.Euler(0, -90 + 16 * (dice.Next() - .5f), 0),
            new(.9f, 1.15f + .3f * dice.Next(), .78f));
        // The block reaches back into the fence, so that walkers can't get caught behind the ledge. It is so low that its edge doesn't push
        // in the camera of a hero who stands beside it.
        const float height = 1.2f;
        Solid("Corner", new(aside, height / 2, 1.75f), new(2.4f, height, 3.5f));
    }

    /// <summary>Stacks ledges in rows, each further back, and the last one with gaps.</summary>
    private void BuildRockSide(float side, float from)
    {
        for (var piece = 0; piece < 2; piece++)
        {
            float z = from + PieceLength * (piece + .5f), x = PassageLayout.HalfWidth + 1 + .22f * dice.Next();
            Ledge(new((x + .42f) * side, -.15f, z), 1.05f, depth: 1.4f);
            Ledge(new((x + .28f + .2f * dice.Next()) * side, 1.42f, z + .5f * (dice.Next() - .5f)), .95f + .1f * dice.Next());
            // Near the mouth the rock must stay below the gate's lintel.
            if (from > 1 && dice.Next() < .7f)
                Ledge(new((x + .55f + .2f * dice.Next()) * side, 2.95f, z + .8f * (dice.Next() - .5f)), .8f + .15f * dice.Next(), squat: .55f);
        }

        void Ledge(Vector3 position, float size, float squat = 1, float depth = 1) => Stone(
            kit.Ledges, position, Rotations.Euler(0, 90 - 90 * side + 9 * (dice.Next() - .5f), 0), new(size * depth, squat, size));
    }

    /// <summary>Returns how far along the way the arena's stakes are passed, at this distance to its side.</summary>
    private float FenceDistance(float side)
    {
        const float ring = Palisade.Radius + Lean;
        var point = Spot.Mouth + side * new Vector3(Spot.Out.Z, 0, -Spot.Out.X);
        var ahead = Vector3.Dot(point, Spot.Out);
        return MathF.Sqrt(MathF.Max(ahead * ahead - point.LengthSquared() + ring * ring, 0)) - ahead;
    }

    /// <summary>Builds a wall with a terrace of grass above it, and rock behind that where there is room.</summary>
    /// <param name="from">Metres from the mouth at which the segment begins.</param>
    /// <param name="marked">Whether the gorge's landmark stands on this segment.</param>
    private void BuildWallSide(float side, float from, bool marked, Colour groundTint)
    {
        const float edge = PassageLayout.HalfWidth + .45f, ledgeScale = 1.6f;
        var room = RoomToSide(side, from + SegmentLength);
        var width = MathF.Min(2.9f, room - edge);
        // The terrace begins behind the stakes, since it would hang over the arena otherwise.
        var terraceStart = MathF.Max(from, MathF.Max(FenceDistance(edge * side), FenceDistance((edge + width) * side)));
        for (var piece = 0; piece < 2; piece++)
        {
            var z = from + PieceLength * (piece + .5f);
            Wall(.48f, 90 - 90 * side, z);
            // Where no terrace leans on the wall, its back can be seen as well.
            if (z - PieceLength / 2 < terraceStart) Wall(1, 90 + 90 * side, z);
            float x = PassageLayout.HalfWidth + 1 + 1.2f * dice.Next(), tuftZ = z + PieceLength * (dice.Next() - .5f);
            Plant(kit.Tufts, new(x * side, TerraceHeight, MathF.Max(tuftZ, terraceStart + .2f)), .5f + .3f * dice.Next());
        }
        // Near the mouth another gorge may be close, so there is less room for rock behind the wall.
        var (back, depth) = from < 1 ? (2.6f, .65f) : (3.6f, 1.2f);
        if (PassageLayout.HalfWidth + back + depth < room)
            Stone(
                kit.Ledges,
                new(
                    (PassageLayout.HalfWidth + back) * side, -.4f,
                    MathF.Max(from + SegmentLength / 2, terraceStart + ledgeScale * (Ledges.Length / 2 + Ledges.Broken))),
                Rotations.Euler(0, 90 - 90 * side + 6 * (dice.Next() - .5f), 0), new(depth, 1.35f + .2f * dice.Next(), ledgeScale));
        var terraceEnd = from + SegmentLength + .05f;
        Ground(
            new((edge + width / 2) * side, TerraceHeight, (terraceStart + terraceEnd) / 2), Rotations.About(Vector3.UnitX, 90),
            new(width, terraceEnd - terraceStart), groundTint);
        // Closes the ends of the terrace. Where the rock beside it is low, a player would otherwise look under it and out of the gorge.
        foreach (var (end, turn) in (ReadOnlySpan<(float, float)>)[(terraceStart, 0), (terraceEnd, 180)])
            Visual(
                "Flank", Primitives.Quad, kit.Stone, new((edge + width / 2) * side, TerraceHeight / 2, end), Rotations.About(Vector3.UnitY, turn),
                new(width, TerraceHeight, 1)).Tint(Underground);
        if (marked)
            Stone(
                kit.Marks, new((PassageLayout.HalfWidth + 1.35f) * side, TerraceHeight - .05f, from + SegmentLength / 2),
                Rotations.Euler(0, 90 * side, -9 * side), Vector3.One);

        void Wall(float back, float turn, float z) => Stone(
            kit.Walls, new((PassageLayout.HalfWidth + back) * side, -.02f, z), Rotations.Euler(0, turn + 2 * (dice.Next() - .5f), 0), Vector3.One);
    }
}
