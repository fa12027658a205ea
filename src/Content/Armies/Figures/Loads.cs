using System.Numerics;
using Content.Bodies;
using Content.Rigging;
using Content.Shaping;

namespace Content.Armies.Figures;

/// <summary>Loads that fighters carry on their backs.</summary>
public static class Loads
{
    /// <summary>Three boards that stand out above the shoulders.</summary>
    public static Piece Boards(Skeleton body, Vector3 wood) => new(() =>
    {
        Solid boards = new();
        var back = body[Bone.Spine02] - new Vector3(0, .04f, .215f);
        for (var i = 0; i < 3; i++)
        {
            var (middle, half) = (back + new Vector3((i - 1) * .115f, .05f * (i % 2), -.02f * i), .36f + .05f * (i % 2));
            Vector3[] Slice(float y) =>
            [
                middle + new Vector3(.048f, y, .016f), middle + new Vector3(-.048f, y, .016f),
                middle + new Vector3(-.048f, y, -.016f), middle + new Vector3(.048f, y, -.016f),
            ];
            boards.Append(Loft.Rings([Slice(half), Slice(-half)]));
        }
        return boards.Moved(Matrix4x4.CreateTranslation(-back) * Matrix4x4.CreateRotationZ(.42f) * Matrix4x4.CreateTranslation(back));
    }, wood, Bindings.Rigid(Bone.Spine02), Crease: 25);

    /// <summary>A basket full of stones that hangs over one shoulder.</summary>
    public static IEnumerable<Piece> Stones(Skeleton body, Vector3 wicker, Vector3 stone)
    {
        var place = Matrix4x4.CreateRotationX(-MathF.PI / 2 + .25f) * Matrix4x4.CreateRotationZ(.42f)
            * Matrix4x4.CreateTranslation(body[Bone.Spine02] + new Vector3(-.13f, -.06f, -.30f));
        yield return new(
            () => Loft.Lathe(sides: 8, (.02f, -.30f), (.15f, -.30f), (.20f, -.05f), (.29f, .24f), (.30f, .30f), (.25f, .28f)).Moved(place),
            wicker, Bindings.Rigid(Bone.Spine02), Crease: 35);
        yield return new(() =>
        {
            Solid heap = new();
            foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(-.10f, .07f, .15f), (.12f, .06f, .14f), (.01f, -.12f, .15f)])
                heap.Append(Loft.Lathe(5, (.003f, -size), (size * .8f, -size * .5f), (size, .02f), (size * .7f, size * .6f), (.003f, size * .8f))
                    .Moved(Matrix4x4.CreateTranslation(x, y, .32f)));
            return heap.Moved(place);
        }, stone, Bindings.Rigid(Bone.Spine02), Crease: 20);
    }
}
