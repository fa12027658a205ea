using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine.Graphics;

/// <summary>
/// Moves the points of skinned meshes along with their bones: once for all passes, since a software renderer would do it anew for every
/// shadow.
/// </summary>
internal static class MeshSkinning
{
    private const int PieceSize = 2048;

    /// <summary>Number of pieces for which another thread is woken. Fewer are posed before it would have woken.</summary>
    private const int PiecesPerHelper = 8;

    private static readonly List<(SkinnedMeshRenderer Body, int From, int To)> Pieces = [];
    private static readonly Action<int> PosePiece = static index =>
    {
        var (body, from, to) = Pieces[index];
        Move(body, from, to);
    };

    /// <summary>Poses all given bodies, spread over the cores.</summary>
    public static void Pose(ReadOnlySpan<SkinnedMeshRenderer> bodies)
    {
        Pieces.Clear();
        foreach (var body in bodies)
        {
            if (!body.UpdateBones()) continue;
            var points = body.Mesh!.Positions.Length;
            for (var from = 0; from < points; from += PieceSize) Pieces.Add((body, from, Math.Min(from + PieceSize, points)));
        }
        Workers.Run(Pieces.Count, PosePiece, PiecesPerHelper);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Move(SkinnedMeshRenderer body, int from, int to)
    {
        var mesh = body.Mesh!;
        ReadOnlySpan<Vector3> positions = mesh.Positions, normals = mesh.Normals;
        ReadOnlySpan<BoneWeights> weights = mesh.Weights;
        ReadOnlySpan<float> shaderValues = mesh.ShaderValues;
        var posed = body.PosedPoints;
        ref var skin = ref MemoryMarshal.GetReference(MemoryMarshal.Cast<Matrix4x4, Vector128<float>>(body.Skin));
        for (var i = from; i < to; i++)
        {
            ref readonly var weight = ref weights[i];
            ref var bone = ref Unsafe.Add(ref skin, weight.Bone0 * 4);
            var (x, y, z, w) = (bone, Unsafe.Add(ref bone, 1), Unsafe.Add(ref bone, 2), Unsafe.Add(ref bone, 3));
            // Most points follow a single bone, whose matrix is used as it is.
            if (weight.Share0 < .999f)
            {
                var share = Vector128.Create(weight.Share0);
                (x, y, z, w) = (x * share, y * share, z * share, w * share);
                AddBone(ref Unsafe.Add(ref skin, weight.Bone1 * 4), weight.Share1, ref x, ref y, ref z, ref w);
                if (weight.Share2 > 0)
                    AddBone(ref Unsafe.Add(ref skin, weight.Bone2 * 4), weight.Share2, ref x, ref y, ref z, ref w);
                if (weight.Share3 > 0)
                    AddBone(ref Unsafe.Add(ref skin, weight.Bone3 * 4), weight.Share3, ref x, ref y, ref z, ref w);
            }
            var place = positions[i];
            var moved = Vector128.MultiplyAddEstimate(x, Vector128.Create(place.X), w);
            moved = Vector128.MultiplyAddEstimate(y, Vector128.Create(place.Y), moved);
            moved = Vector128.MultiplyAddEstimate(z, Vector128.Create(place.Z), moved);
            var normal = normals[i];
            var turned = x * normal.X + y * normal.Y + z * normal.Z;
            turned *= 127 * MathF.ReciprocalSqrtEstimate(Vector128.Dot(turned, turned) + 1e-20f);
            var bytes = Vector128.ConvertToInt32(turned);
            var shaderValue = shaderValues.Length > 0 ? (byte)(sbyte)(Math.Clamp(shaderValues[i], -1, 1) * 127) : 0;
            posed[i] = new(
                moved.AsVector3(),
                (byte)bytes[0] | (uint)(byte)bytes[1] << 8 | (uint)(byte)bytes[2] << 16 | (uint)shaderValue << 24);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void AddBone(
        ref Vector128<float> bone, float weight,
        ref Vector128<float> x, ref Vector128<float> y, ref Vector128<float> z, ref Vector128<float> w)
    {
        var share = Vector128.Create(weight);
        x = Vector128.MultiplyAddEstimate(bone, share, x);
        y = Vector128.MultiplyAddEstimate(Unsafe.Add(ref bone, 1), share, y);
        z = Vector128.MultiplyAddEstimate(Unsafe.Add(ref bone, 2), share, z);
        w = Vector128.MultiplyAddEstimate(Unsafe.Add(ref bone, 3), share, w);
    }
}
