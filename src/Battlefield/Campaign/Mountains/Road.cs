using Content.Shaping;

namespace Battlefield.Campaign.Mountains;

/// <summary>The road between two villages: trodden earth with pale stones along it if it is open, otherwise only a few stones.</summary>
public static class Road
{
    /// <summary>Number of marks at both ends of a road that stay free, since they lie in the villages.</summary>
    private const int VillageGap = 9;

    private static readonly Vector3 Earth = new(.5f, .37f, .24f), Stone = new(.97f, .91f, .76f), ClosedStone = new(.62f, .58f, .52f);

    /// <param name="leg">Number of the village at which this part of the road begins, from 0.</param>
    public static Shape Lay(MountainHeights land, int leg, bool open)
    {
        Shape road = new();
        Dice dice = new(leg + 3);
        List<Vector3> marks = [];
        for (var i = leg * Trail.Steps; i < (leg + 1) * Trail.Steps; i++)
            for (var part = 0; part < 4; part++) marks.Add(Vector3.Lerp(Trail.Points[i], Trail.Points[i + 1], part / 4f));
        Vector3 left = default, right = default;
        for (var i = VillageGap; i < marks.Count - VillageGap; i++)
        {
            var along = Vector3.Normalize(marks[i + 1] - marks[i - 1]);
            var aside = new Vector3(along.Z, 0, -along.X);
            Vector3 nextLeft = marks[i] - aside * dice.Between(.4f, .56f), nextRight = marks[i] + aside * dice.Between(.4f, .56f);
            if (open && i > VillageGap)
                road.Slab(On(left, .13f), On(right, .13f), On(nextRight, .13f), On(nextLeft, .13f), Vector3.UnitY,
                    Earth * dice.Between(.92f, 1.08f));
            (left, right) = (nextLeft, nextRight);
            if (i % (open ? 2 : 5) == 0) AddStone(marks[i] + aside * (i % 4 < 2 ? .62f : -.62f) * (open ? 1 : .3f));
        }
        return road;

        Vector3 On(Vector3 at, float above) => land.On(at.X, at.Z) + Vector3.UnitY * above;

        void AddStone(Vector3 at)
        {
            var half = dice.Between(.16f, .25f);
            var frame = Matrix4x4.CreateRotationY(dice.Next() * 3) * Matrix4x4.CreateTranslation(On(at, 0));
            road.Block(frame, new(-half, -.2f, -half * .8f), new(half, dice.Between(.2f, .34f), half * .8f),
                (open ? Stone : ClosedStone) * dice.Between(.88f, 1.05f), 0, .04f);
        }
    }
}
