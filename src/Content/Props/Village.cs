using System.Numerics;
using Content.Shaping;

namespace Content.Props;

/// <summary>The family's village: what stands where on its knoll, looked at along the z axis.</summary>
public static class Village
{
    public static readonly Vector3 Tower = VillageLand.On(1.2f, 21.5f), Smithy = VillageLand.On(-6.6f, 1.1f), Hearth = VillageLand.On(-1.2f, -12.5f);

    /// <summary>All that is built and never changes, as one.</summary>
    public static Shape Buildings()
    {
        var shape = VillageLand.Walls();
        House(31, 7.6f, 1.4f, .1f, 6.2f, 5, 2.7f);
        House(32, 16.5f, 4.4f, -.25f, 6.4f, 5, 2.8f, 4);
        House(33, -15.8f, 4.6f, .22f, 6, 5.2f, 2.7f);
        House(34, -9.4f, 11.6f, .08f, 6.8f, 5.2f, 2.8f, 4.2f);
        House(35, 9, 11.4f, -.1f, 6.4f, 5.4f, 2.9f, 4.4f);
        House(36, -18, 15.6f, .3f, 5.6f, 4.8f, 2.7f);
        House(37, 18.4f, 14.8f, -.35f, 5.6f, 4.8f, 2.7f);
        House(38, -9.6f, 21, .15f, 5.4f, 4.6f, 2.6f);
        Stand(VillageSmithy.Raise(), Smithy, .1f);
        Stand(VillageHearth.Lay(), Hearth, 0);
        Stand(VillageYard.Haystack(1), VillageLand.On(-11.5f, -8.4f), 0);
        Stand(VillageYard.Haystack(2), VillageLand.On(-14.4f, -9.8f), 1, .85f);
        Stand(VillageYard.Haystack(3), VillageLand.On(9.6f, 19.4f), 2, .9f);
        Stand(VillageYard.Woodpile(4), VillageLand.On(-10.4f, .4f), .1f);
        Stand(VillageYard.Woodpile(5, 1.8f), VillageLand.On(12.1f, -.6f), -.2f);
        Stand(VillageYard.Rugs(), VillageLand.On(6.6f, -9.2f), .35f);
        VillageYard.Fence(shape, 6, VillageLand.HeightAt, new(-7.5f, -7.6f), new(-9.2f, -11.4f), new(-15, -13.4f), new(-19, -11));
        VillageYard.Fence(shape, 7, VillageLand.HeightAt, new(5.6f, -16), new(10, -13.4f), new(15.5f, -10.4f));
        return shape;

        void House(int seed, float x, float z, float turn, float wide, float deep, float high, float loft = 0) =>
            Stand(VillageHouse.Raise(seed, wide, deep, high, loft), VillageLand.On(x, z), turn);

        void Stand(Shape thing, Vector3 at, float turn, float size = 1) =>
            shape.With(thing, Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(at));
    }
}
