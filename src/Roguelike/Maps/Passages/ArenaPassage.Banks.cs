using Content.Props;

namespace Roguelike.Maps;

public partial class ArenaPassage
{
    /// <summary>How long a side stays high or low, and how long each ledge and piece of wall is.</summary>
    private const float Stretch = 5, Piece = 2.5f;

    private const float Terrace = 1.32f;

    /// <summary>Stakes lean outwards: so far beyond their feet nothing comes through them.</summary>
    private const float Lean = .5f;

    /// <summary>Split rock on one side and a dry-stone wall below a terrace on the other, which change places twice.</summary>
    private void LayBanks(Colour grass)
    {
        // Rock rises first where there is room for it.
        var first = dice.Next() < .5f ? -1 : 1;
        if (Room(first, 0) < Room(-first, 0)) first = -first;
        if (!Spot.Exit)
            foreach (var side in Sides) JoinFence(side);
        for (var part = 0; part < 3; part++)
            foreach (var side in Sides)
            {
                var from = .4f + Stretch * part;
                if (side * first > 0 == (part % 2 == 0)) SplitRock(side, from);
                else WallUp(side, from, marked: part == 1, grass);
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
                if (x + 1 < Room(side, z))
                    Plant(kit.Crest, new(x * side, -.3f, z), i == 1 ? .34f + .1f * dice.Next() : .4f + .12f * dice.Next());
            }
        }
    }

    /// <summary>How far to this side the ground is this passage's own: up to half way to the next one.</summary>
    private float Room(float side, float along)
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

    /// <summary>A ledge between the mouth and the fence. Where two gates stand side by side, only their outer sides have room for it.</summary>
    protected void JoinFence(float side) => Stone(
        kit.Ledges, new((Spot.Exit ? 4.5f : 4.1f) * side, -.15f, .75f), Turns.Euler(0, -90 + 16 * (dice.Next() - .5f), 0),
        new(.9f, 1.15f + .3f * dice.Next(), .78f));

    /// <summary>Ledges on ledges, each row further back, and the last one broken.</summary>
    private void SplitRock(float side, float from)
    {
        for (var piece = 0; piece < 2; piece++)
        {
            float z = from + Piece * (piece + .5f), x = PassageLayout.HalfWidth + 1 + .22f * dice.Next();
            Ledge(new((x + .42f) * side, -.15f, z), 1.05f, deep: 1.4f);
            Ledge(new((x + .28f + .2f * dice.Next()) * side, 1.42f, z + .5f * (dice.Next() - .5f)), .95f + .1f * dice.Next());
            // Beside a gate the rock stays below its lintel.
            if (from > 1 && dice.Next() < .7f)
                Ledge(new((x + .55f + .2f * dice.Next()) * side, 2.95f, z + .8f * (dice.Next() - .5f)), .8f + .15f * dice.Next(), .55f);
        }

        void Ledge(Vector3 at, float size, float squat = 1, float deep = 1) => Stone(
            kit.Ledges, at, Turns.Euler(0, 90 - 90 * side + 9 * (dice.Next() - .5f), 0), new(size * deep, squat, size));
    }

    /// <summary>How far out the arena's stakes are left behind, so far to the side of the way.</summary>
    private float Fenced(float side)
    {
        const float ring = Palisade.Radius + Lean;
        var at = Spot.Mouth + side * new Vector3(Spot.Out.Z, 0, -Spot.Out.X);
        var ahead = Vector3.Dot(at, Spot.Out);
        return MathF.Sqrt(MathF.Max(ahead * ahead - at.LengthSquared() + ring * ring, 0)) - ahead;
    }

    private void WallUp(float side, float from, bool marked, Colour grass)
    {
        const float edge = PassageLayout.HalfWidth + .45f, length = 1.6f;
        var room = Room(side, from + Stretch);
        var wide = MathF.Min(2.9f, room - edge);
        // The terrace begins behind the stakes: before them it would hang over the arena.
        var begins = MathF.Max(from, MathF.Max(Fenced(edge * side), Fenced((edge + wide) * side)));
        for (var piece = 0; piece < 2; piece++)
        {
            var z = from + Piece * (piece + .5f);
            Wall(.48f, 90 - 90 * side, z);
            // Where no terrace leans on it one sees it from behind as well.
            if (z - Piece / 2 < begins) Wall(1, 90 + 90 * side, z);
            float x = PassageLayout.HalfWidth + 1 + 1.2f * dice.Next(), grows = z + Piece * (dice.Next() - .5f);
            Plant(kit.Tufts, new(x * side, Terrace, MathF.Max(grows, begins + .2f)), .5f + .3f * dice.Next());
        }
        // Near its mouth a gorge has another one close beside it.
        var (back, deep, squat) = from < 1 ? (2.6f, .65f, 1.08f) : (3.6f, 1.2f, 1.35f);
        if (PassageLayout.HalfWidth + back + deep < room)
            Stone(
                kit.Ledges,
                new(
                    (PassageLayout.HalfWidth + back) * side, -.4f,
                    MathF.Max(from + Stretch / 2, begins + length * (Ledges.Length / 2 + Ledges.Broken))),
                Turns.Euler(0, 90 - 90 * side + 6 * (dice.Next() - .5f), 0), new(deep, squat + .2f * dice.Next(), length));
        var ends = from + Stretch + .05f;
        Ground(
            new((edge + wide / 2) * side, Terrace, (begins + ends) / 2), Turns.About(Vector3.UnitX, 90), new(wide, ends - begins), grass);
        // Where the rock beside it is low one would look under it and out of the gorge.
        foreach (var (end, turn) in (ReadOnlySpan<(float, float)>)[(begins, 0), (ends, 180)])
            Visual(
                "Flank", Primitives.Quad, kit.Stone, new((edge + wide / 2) * side, Terrace / 2, end), Turns.About(Vector3.UnitY, turn),
                new(wide, Terrace, 1)).Tint(Underground);
        if (marked)
            Stone(
                kit.Marks, new((PassageLayout.HalfWidth + 1.35f) * side, Terrace - .05f, from + Stretch / 2),
                Turns.Euler(0, 90 * side, -9 * side), Vector3.One);

        void Wall(float back, float turn, float z) => Stone(
            kit.Walls, new((PassageLayout.HalfWidth + back) * side, -.02f, z), Turns.Euler(0, turn + 2 * (dice.Next() - .5f), 0), Vector3.One);
    }
}
