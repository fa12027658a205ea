using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Bodies;

/// <summary>Cuts parts out of a body that then lie about by themselves.</summary>
public static class Limbs
{
    /// <summary>
    /// Returns the part of the skin that mainly hangs on a bone or on those below it, relative to that bone, or null if there is none.
    /// </summary>
    public static Mesh? Cut(SkinnedMeshRenderer body, Transform bone)
    {
        if (body.Mesh is not { Readable: true } skin) return null;
        var root = Array.IndexOf(body.Bones, bone);
        if (root < 0) return null;
        var belongs = new bool[body.Bones.Length];
        for (var i = 0; i < belongs.Length; i++)
            for (var above = body.Bones[i]; above != null && !belongs[i]; above = above.Parent)
                belongs[i] = ReferenceEquals(above, bone);

        var newIndices = new Dictionary<int, int>();
        List<int> triangles = [];
        foreach (var part in skin.Parts)
            for (var i = 0; i < part.Length; i += 3)
            {
                if (!Belongs(part[i]) || !Belongs(part[i + 1]) || !Belongs(part[i + 2])) continue;
                for (var corner = 0; corner < 3; corner++)
                {
                    newIndices.TryAdd(part[i + corner], newIndices.Count);
                    triangles.Add(newIndices[part[i + corner]]);
                }
            }
        if (triangles.Count == 0) return null;

        var toBone = skin.BindPoses[root];
        int[] oldIndices = [.. newIndices.Keys];
        return new Mesh($"{skin.Name}_{bone.Name}")
        {
            Positions = [.. oldIndices.Select(i => Vector3.Transform(skin.Positions[i], toBone))],
            Normals = [.. oldIndices.Select(i => Vector3.TransformNormal(skin.Normals[i], toBone).Unit())],
            Colours = skin.Colours.Length > 0 ? [.. oldIndices.Select(i => skin.Colours[i])] : [],
            Uv0 = skin.Uv0.Length > 0 ? [.. oldIndices.Select(i => skin.Uv0[i])] : [],
            ShaderValues = skin.ShaderValues.Length > 0 ? [.. oldIndices.Select(i => skin.ShaderValues[i])] : [],
            Triangles = [.. triangles],
        }.WithBounds();

        bool Belongs(int point) => belongs[skin.Weights[point].Bone0];
    }
}
