using System.Numerics;
using Content.Bodies;
using Content.Rigging;
using Content.Shaping;

namespace Content.Armies.Figures;

/// <summary>What is carried on the back.</summary>
public static class Loads
{
    /// <summary>Three boards that stand out over the shoulders.</summary>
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
    }, wood, Bindings.Rigid(Bone.Spine02), 25);
}
