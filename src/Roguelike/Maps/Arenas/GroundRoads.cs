using System.Diagnostics;
using Content.Land;
using Ground = Content.Land.Ground;

namespace Roguelike.Maps;

/// <summary>
/// Wears paths into the ground: one from the middle of an arena out through each of its passages, to show the ways on. Also tells
/// whether something stands on a path.
/// </summary>
public static class GroundRoads
{
    /// <summary>Metres to each side of a path's middle that are kept free of scenery.</summary>
    private const float Clear = 2.4f;

    /// <summary>Metres to each side of a passage's middle line in which the ground is painted anew.</summary>
    private const float Reach = 6;

    /// <summary>Metres from a mouth to the outer end of its path.</summary>
    private const float Beyond = 30;

    /// <summary>Metres before the mouth over which the path stops winding and narrows.</summary>
    private const float Settle = 8;

    /// <summary>Metres of half a path's width at the mouth.</summary>
    private const float MouthWidth = 1.3f;

    private static readonly PropertyId Mask = "_RLGroundMask", DiscUv = "_RLDiscUV", LaidOut = "_LaidOut";

    private static readonly ValueBlock Block = new();

    private static Texture? ground;
    private static Set? live;
    private static Place liveFrame = Place.Origin;

    /// <summary>Sets the ground that gets the paths, and its mask as painted, without any.</summary>
    public static void Fit(MeshRenderer disc, Texture painted)
    {
        ground = painted;
        disc.Read(Block);
        Block.Set(LaidOut, 1);
        disc.Write(Block);
        ShaderGlobals.Set(Mask, painted);
        Lay(disc.Transform);
    }

    /// <summary>Tells the shaders where the disc of ground lies now.</summary>
    public static void Lay(Transform disc) => ShaderGlobals.Set(DiscUv, disc.ToLocal * Disc.ToUv);

    public static Set For(IReadOnlyList<PassageSpot> spots) => new([.. spots]);

    /// <summary>Makes the paths of an arena the ones that are drawn and kept free.</summary>
    public static void Show(Set set, Place frame)
    {
        (live, liveFrame) = (set, frame);
        if ((set.Mask ?? ground) is { } mask) ShaderGlobals.Set(Mask, mask);
    }

    /// <summary>Whether something of this size stands on a path of the arena that the party is in.</summary>
    public static bool InTheWay(Vector3 world, float reach)
    {
        if (live is null) return false;
        var point = liveFrame.ToLocal(world);
        foreach (var passage in live.Ways)
        {
            var local = passage.Local(point);
            if (local.Y > Start(passage) && local.Y < Beyond && MathF.Abs(local.X - Wander(passage, local.Y)) < reach + Clear) return true;
        }
        return false;
    }

    /// <summary>Paints the paths on other threads. Only the last step waits until they are done.</summary>
    public static IEnumerable<bool> Wear(Set set)
    {
        if (ground is null) yield break;
        var unworn = ground.Pixels;
        var painting = AllCores.Begin(() => Paint(set.Ways, unworn));
        for (var step = 0; step <= set.Ways.Length; step++) yield return true;
        var (pixels, spent) = painting.Value;
        set.Mask = new(GroundMask.Size, GroundMask.Size, pixels, name: "ArenaGroundMask") { Repeats = false, Anisotropy = 4 };
        Log.Info(
            $"[ArenaMap] ground mask worn: {set.Ways.Length} paths in {spent.TotalMilliseconds:0.0} ms over {set.Ways.Length + 1} steps");
    }

    private static (byte[] Pixels, TimeSpan Spent) Paint(PassageSpot[] passages, byte[] unworn)
    {
        var started = Stopwatch.GetTimestamp();
        byte[] pixels = [.. unworn];
        // Of each texel, the second byte tells how worn the ground is, and the third how bare.
        // Removes the paths that the painted mask has in the gorges.
        foreach (var passage in passages)
            Band(passage, (texel, _, local) =>
            {
                var kept = 1 - Math.Clamp((local.Y + 3) / 3, 0, 1) * Math.Clamp(6 - MathF.Abs(local.X), 0, 1);
                pixels[texel + 1] = (byte)(pixels[texel + 1] * kept);
                pixels[texel + 2] = (byte)(pixels[texel + 2] * kept);
            });
        foreach (var passage in passages)
            Band(passage, (texel, point, local) =>
            {
                var (wear, rut, patch) = Trodden(passage, point, local);
                if (wear <= 0 && rut <= 0) return;
                var worn = MathF.Max(pixels[texel + 1] / 255f, wear);
                pixels[texel + 1] = (byte)MathF.Round(worn * 255);
                var bare = MathF.Max(rut, patch * Math.Clamp(1.5f * worn - .5f, 0, 1));
                pixels[texel + 2] = Math.Max(pixels[texel + 2], (byte)MathF.Round(Math.Clamp(bare, 0, 1) * 255));
            });
        return (pixels, Stopwatch.GetElapsedTime(started));
    }

    /// <summary>Returns how far a path strays from the straight line. From the mouth on it doesn't.</summary>
    internal static float Wander(PassageSpot passage, float along)
    {
        var inside = Inside(along);
        if (inside == 0) return 0;
        var phase = .37f * passage.Mouth.X + .11f * passage.Mouth.Z;
        return inside * (MathF.Sin(.155f * along + phase) + .5f * MathF.Sin(.57f * along + 1.7f * phase)
            + .35f * MathF.Sin(.33f * along + 2.3f * phase));
    }

    /// <summary>
    /// Returns how worn, rutted and bare the ground is at a point. <paramref name="local"/> is the same point in the passage's frame.
    /// </summary>
    internal static (float Wear, float Rut, float Patch) Trodden(PassageSpot passage, Vector3 point, Vector2 local)
    {
        float start = Start(passage), offset = MathF.Abs(local.X - Wander(passage, local.Y));
        if (local.Y > Beyond || local.Y < start || offset > 1.9f) return default;
        float inside = Inside(local.Y), centreShare = MathF.Sqrt(point.X * point.X + point.Z * point.Z) / Ground.DiscRadius;
        float grass = 0, tone = .5f, bare = 0;
        if (inside > 0)
        {
            grass = Noise.Gradient(.72f * point.X + 51, .72f * point.Z + 77);
            tone = Noise.Gradient(.8f * point.X + 133, .8f * point.Z + 201);
            bare = Noise.Gradient(.48f * point.X + 140, .48f * point.Z + 260);
        }
        // The path is widest in the middle of the arena, and its edges are ragged.
        var halfWidth = MouthWidth + (1.6f - .57f * Math.Clamp(centreShare, 0, 1) + .48f * (tone - .5f) - MouthWidth) * inside;
        var fade = Math.Clamp((local.Y - start) / 5, 0, 1) * Math.Clamp(Beyond - local.Y, 0, 1);
        var wear = fade * Math.Clamp((halfWidth - offset) / 1.13f, 0, 1) * float.Lerp(.98f, MathF.Min(.92f + .12f * tone, 1), inside);
        // Tufts of grass that haven't been trodden down yet.
        var tufts = Math.Clamp(inside * Smooth.Ease((grass - .7f) / .1f) * Math.Clamp((centreShare - .06f) / .04f, 0, 1), 0, 1);
        wear += (MathF.Min(wear, .15f) - wear) * tufts;
        // Carts have left a rut on each side of the middle line.
        var wheel = (offset - .42f * halfWidth) / (.1f * halfWidth);
        var rut = fade * MathF.Exp(-wheel * wheel)
            * float.Lerp(.8f, (.6f + .4f * tone) * Math.Clamp((centreShare - .12f) / .06f, 0, 1), inside);
        return (wear, rut, inside * .4f * Smooth.Ease(4 * (bare - .6f)));
    }

    /// <summary>Returns 1 for the inside of the arena and 0 from the mouth on, with a soft change between them.</summary>
    private static float Inside(float along) => Smooth.Ease((-1 - along) / Settle);

    /// <summary>Returns where a path begins, measured from the mouth: a little beyond the arena's middle.</summary>
    private static float Start(PassageSpot passage) => -2 - Vector3.Dot(passage.Out, passage.Mouth);

    /// <summary>Calls a function for every texel near a path.</summary>
    /// <param name="visit">Takes the index of the texel's first byte, its point, and the same point in the passage's frame.</param>
    private static void Band(PassageSpot passage, Action<int, Vector3, Vector2> visit)
    {
        const float Span = Ground.MaskSize, Texel = Span / GroundMask.Size;
        float start = Start(passage);
        var from = passage.Mouth + passage.Out * start;
        var to = passage.Mouth + passage.Out * Beyond;
        var side = new Vector3(passage.Out.Z, 0, -passage.Out.X) * Reach;
        var low = Vector3.Min(Vector3.Min(from - side, from + side), Vector3.Min(to - side, to + side));
        var high = Vector3.Max(Vector3.Max(from - side, from + side), Vector3.Max(to - side, to + side));
        int left = Index(low.X), right = Index(high.X);
        AllCores.For(Index(low.Z), Index(high.Z) + 1, row =>
        {
            for (var column = left; column <= right; column++)
            {
                Vector3 point = new((column + .5f) * Texel - Span / 2, 0, (row + .5f) * Texel - Span / 2);
                var local = passage.Local(point);
                if (MathF.Abs(local.X) < Reach && local.Y > start - 1 && local.Y < Beyond + 1)
                    visit((row * GroundMask.Size + column) * 4, point, local);
            }
        });

        static int Index(float place) => Math.Clamp((int)MathF.Floor((place + Span / 2) / Texel), 0, GroundMask.Size - 1);
    }

    /// <summary>The paths of one arena.</summary>
    public sealed class Set(PassageSpot[] ways)
    {
        public PassageSpot[] Ways { get; } = ways;

        /// <summary>The mask of the ground with these paths, once they are worn.</summary>
        public Texture? Mask { get; internal set; }

        public void Release()
        {
            Mask?.Dispose();
            Mask = null;
        }
    }
}
