using System.Numerics;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine.Numerics;
using static Content.Strongholds.Walls.Masonry;

namespace Content.Strongholds.Camps;

internal static partial class CampModels
{
    /// <summary>Adds the captors' outpost: a stone base with a felt roof in place of the mast, and pale tents.</summary>
    private static void Outpost(BuildingParts building, Dice dice)
    {
        TowerWalls stump = new(new(.2f, 0, 1.3f), new(1.75f, 1.75f), new(1.55f, 1.55f), 3.1f);
        building.Raise(dice, stump, Stone);
        building.Door(stump, side: 0, across: 0, width: 1, height: 1.9f);
        building.Window(stump, side: 1, across: 0, up: 1.6f);
        building.Window(stump, 3, 0, 1.6f);
        building.Body.Block(Matrix4x4.CreateTranslation(stump.Crown), new(-1.95f, -.1f, -1.95f), new(1.95f, .55f, 1.95f),
            Timber * 1.1f, 0, -.05f, .7f);
        building.Tent(stump.Crown, new(2.15f, 2.15f), eaves: 1.5f, height: 2.9f, dyed: .45f);
        building.Flag(stump.Crown + new Vector3(1.8f, .3f, 1.8f), poleHeight: 4, width: 2.2f, height: 1.2f);
        building.FeltTent(dice, new(-3, 0, .2f), 1.15f, 2.1f, new(.62f, .55f, .43f), .7f);
        building.FeltTent(dice, new(3.1f, 0, -.4f), 1.1f, 2, new(.58f, .51f, .4f), -.7f);
        // They lie aside from the way of those who have just stormed the camp.
        building.Stores(dice, new(1.7f, 0, -1.2f), 4);
        Bowl(building.Body, CapturedHearth with { Y = 0 });
        foreach (var post in GuardPosts) Perch(building.Body, dice, post, Timber * 1.2f, skew: .06f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            Vector3 post = new(side * 1.75f, 0, -4.45f);
            building.Body.Pole(post - new Vector3(0, .4f, 0), post + new Vector3(0, 3, 0), .18f, .16f, Timber * 1.1f);
            building.Flag(post + new Vector3(0, 2.4f, 0), 1.6f, 1.4f, .8f);
        }
        // Shields hang along the stakes, in the colour of the captors.
        for (var shield = 0; shield < 9; shield++)
        {
            var angle = MathF.PI + (shield - 4) * .62f + MathF.CopySign(.34f, shield - 3.5f);
            if (MathF.Abs(MathF.IEEERemainder(angle - MathF.PI, MathF.Tau)) < EntranceAngle + .1f) continue;
            Shield(building.Cloth, angle);
        }
    }

    private static void Shield(Shape cloth, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        Vector3 outward = new(sin, 0, cos), sideways = new(cos, 0, -sin), at = outward * (FenceRadius + .3f) + new Vector3(0, 1.15f, 0);
        var boss = cloth.Add(new(at + outward * .14f, outward, new(.9f, .82f, .62f, 1), new(0, 0)));
        var first = cloth.Vertices.Length;
        for (var corner = 0; corner < 7; corner++)
        {
            var (rimSin, rimCos) = MathF.SinCos(corner * MathF.Tau / 7);
            cloth.Add(new(at + sideways * (rimSin * .52f) + new Vector3(0, rimCos * .52f, 0), outward, new(1.05f, 1.05f, 1.05f, 1),
                new(0, 1)));
        }
        for (var corner = 0; corner < 7; corner++) cloth.Face(boss, first + corner, first + (corner + 1) % 7);
    }
}
