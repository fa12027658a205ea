using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Serpent;

/// <summary>Makes the fire serpent, thirty paces long, with scales of basalt and blue fire under them.</summary>
public static class SerpentBuilder
{
    /// <summary>Metres of the length in which the rig measures everything.</summary>
    private const float RigLength = 7.5f;

    /// <summary>Metres from the head's joint forward to the jaw's hinge.</summary>
    private const float JawForward = .1044f * RigLength;

    /// <summary>Factor by which the skull is enlarged from its drawing.</summary>
    private const float SkullScale = 1.15f * RigLength / 6;

    private const int NeckBase = SerpentBody.NeckBase;

    /// <summary>Number of the skin's rings from one joint to the next, and of the corners of each ring.</summary>
    private const int RingsPerBone = 4, Sides = 12;

    /// <summary>Metres from the middle of the heap to its loop on the ground, and to the one that lies on top.</summary>
    private const float CoilOuterRadius = 2.5f, CoilInnerRadius = 1.7f;

    /// <summary>Number of turns of both loops together.</summary>
    private const float CoilTurns = 1.85f;

    /// <summary>Metres above the ground at which the upper loop lies.</summary>
    private const float HeapHeight = 1.6f;

    /// <summary>Metres from the heap to the head, along the neck.</summary>
    private const float NeckLength = 8;

    /// <summary>Number of straight pieces by which the neck's curve is measured.</summary>
    private const int NeckSteps = 20;

    private static readonly Vector3
        ScaleColour = Dyes.Hex(0x3e4f4f), BellyColour = Dyes.Hex(0x8a8a76), HornColour = Dyes.Hex(0xa79f8a), GumColour = Dyes.Hex(0x5a2b33);

    private static readonly Paint Fire = new(Dyes.Hex(0x4fb4ff), Glow: 1);

    public static SerpentBody Build()
    {
        var joints = Chain();
        var frames = Frames(joints);
        var head = Matrix4x4.CreateScale(SkullScale) * Matrix4x4.CreateTranslation(joints[SerpentBody.Head]);
        List<Piece> pieces =
        [
            new(() => Tube(frames), new(ScaleColour, Brush: (place, _) => Hide(place, frames)), point => Weigh(point, joints), Crease: 35),
            new(() => BackBlades(frames), HornColour * .55f, point => Weigh(point, joints), Crease: 20),
            new(() => Embers(frames), Fire, point => Weigh(point, joints), Crease: 20),
            .. SerpentHead.Pieces(head, JawForward / SkullScale, ScaleColour, BellyColour, HornColour, GumColour, Fire),
        ];
        var skin = BodyBuilder.Make("Sarmak", pieces, range: 1.2f, rise: place => Sqrt(Math.Clamp(place.Y / 2.4f, 0, 1)));
        skin.BindPoses = [.. joints.Select(joint => Matrix4x4.CreateTranslation(-joint))];
        return new(skin, joints);
    }

    /// <summary>
    /// Returns the joints: one loop on the ground and one heaped on it, from the tip of the tail inwards, and a neck that leaves
    /// forward, rises, leans back and hangs its head over the rim.
    /// </summary>
    private static Vector3[] Chain()
    {
        var joints = new Vector3[SerpentBody.Count];
        for (var i = 0; i <= NeckBase; i++)
        {
            float share = (float)i / NeckBase, heaped = Smooth.Ease(Math.Clamp((share - .5f) / .3f, 0, 1));
            // The coil ends on its left side, where it runs forward into the neck.
            var (sin, cos) = SinCos((share - 1) * CoilTurns * Tau - PI / 2);
            var radius = float.Lerp(CoilOuterRadius, CoilInnerRadius, heaped);
            // The height at which the belly touches the ground, however thin the tail is there.
            var restHeight = .92f * HalfThickness((float)i / SerpentBody.Head);
            joints[i] = new(sin * radius, float.Lerp(restHeight, HeapHeight, heaped), cos * radius);
        }
        Vector3 root = joints[NeckBase], leaves = Vector3.Normalize((root - joints[NeckBase - 1]) with { Y = 0 });
        var end = root + new Vector3(0, .54f, .46f) * RigLength;
        var arrives = Vector3.Normalize(new Vector3(0, -.35f, 1));

        // Longer handles bend the neck further and so make it longer. This finds those that give it its length.
        float low = .1f, high = 12;
        for (var i = 0; i < 24; i++)
        {
            var handle = (low + high) / 2;
            if (Length(handle) < NeckLength) low = handle;
            else high = handle;
        }
        var curve = Sampled(low);
        for (var i = NeckBase + 1; i <= SerpentBody.Head; i++)
            joints[i] = curve[(i - NeckBase) * NeckSteps / (SerpentBody.Head - NeckBase)];
        joints[SerpentBody.Jaw] = joints[SerpentBody.Head] + new Vector3(0, 0, JawForward);
        return joints;

        float Length(float handle)
        {
            var points = Sampled(handle);
            return Enumerable.Range(1, NeckSteps).Sum(i => Vector3.Distance(points[i - 1], points[i]));
        }

        // Returns points on a Bézier curve from the heap to the head, whose handles have this length.
        Vector3[] Sampled(float handle) => [.. Enumerable.Range(0, NeckSteps + 1).Select(i =>
        {
            float t = (float)i / NeckSteps, s = 1 - t;
            return s * s * s * root + 3 * s * s * t * (root + leaves * handle) + 3 * s * t * t * (end - arrives * handle)
                + t * t * t * end;
        })];
    }

    /// <summary>Returns for each ring its place, and a rotation whose z points towards the head.</summary>
    private static (Vector3 Place, Quaternion Turn)[] Frames(Vector3[] joints)
    {
        var places = new Vector3[SerpentBody.Spine * RingsPerBone + 1];
        for (var i = 0; i < places.Length; i++)
        {
            var bone = Math.Min(i / RingsPerBone, SerpentBody.Spine - 1);
            // A Catmull-Rom curve, which passes through all joints.
            float t = (float)i / RingsPerBone - bone, t2 = t * t, t3 = t2 * t;
            Vector3 a = joints[Math.Max(bone - 1, 0)], b = joints[bone], c = joints[bone + 1],
                d = joints[Math.Min(bone + 2, SerpentBody.Head)];
            places[i] = .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t2 + (3 * b - a - 3 * c + d) * t3);
        }
        const int neck = NeckBase * RingsPerBone;
        return [.. places.Select((place, i) =>
        {
            var along = Vector3.Normalize(places[Math.Min(i + 1, places.Length - 1)] - places[Math.Max(i - 1, 0)]);
            // Where the neck rises, its back faces backwards.
            var risen = Math.Clamp((i - neck) / (float)(places.Length - 1 - neck), 0, 1);
            return (place, PoseSolver.Facing(along, new(0, 1, -2.2f * Sin(risen * PI))));
        })];
    }

    /// <summary>Returns half of the body's thickness in metres, from the tip of the tail, 0, to the head, 1.</summary>
    private static float HalfThickness(float share) =>
        share < .5f ? .62f * Pow(share * 2, .6f) + .015f : float.Lerp(.635f, .44f, (share - .5f) * 2);

    /// <summary>Returns how much broader the neck is behind the head.</summary>
    private static float HoodWidth(float share) => .85f * Exp(-Pow((share - .89f) / .055f, 2));

    private static Solid Tube((Vector3 Place, Quaternion Turn)[] frames) =>
        Loft.Rings([.. frames.Select((frame, ring) => Enumerable.Range(0, Sides).Select(side =>
        {
            var (sin, cos) = SinCos(side * Tau / Sides);
            var radius = HalfThickness((float)ring / (frames.Length - 1));
            // A keel above and a flat belly below; every second ring of scales is a little wider.
            var round = sin > .9f ? 1.12f : sin < -.4f ? .86f : 1.03f;
            var scale = ring % 2 == 0 ? 1.07f : .95f;
            var broad = 1.06f + HoodWidth((float)ring / (frames.Length - 1));
            return frame.Place + Vector3.Transform(new Vector3(cos * broad, sin, 0) * (radius * round * scale), frame.Turn);
        }).ToArray())]);

    /// <summary>Blades of horn along the back, highest on the neck.</summary>
    private static Solid BackBlades((Vector3 Place, Quaternion Turn)[] frames)
    {
        Solid spines = new();
        for (var ring = 10; ring < frames.Length - 2; ring++)
        {
            var (place, turn) = frames[ring];
            float share = (float)ring / (frames.Length - 1), radius = HalfThickness(share), wild = 1 + .25f * Noise.Uneven(31, ring);
            var height = (.10f + .36f * Sin(share * PI) * (share > .7f ? 1.35f : 1)) * wild;
            Vector3 At(float x, float y, float z) => place + Vector3.Transform(new(x, y, z), turn);
            spines.Append(Loft.Rings(
            [
                [At(.055f, radius * .95f, .16f), At(-.055f, radius * .95f, .16f), At(-.055f, radius * .95f, -.16f),
                    At(.055f, radius * .95f, -.16f)],
                [At(.006f, radius + height, -.20f), At(-.006f, radius + height, -.20f), At(-.006f, radius + height, -.25f),
                    At(.006f, radius + height, -.25f)],
            ], capStart: false));
        }
        return spines;
    }

    /// <summary>Slivers of fire between the scales of the flanks, more of them and longer towards the head.</summary>
    private static Solid Embers((Vector3 Place, Quaternion Turn)[] frames)
    {
        Solid embers = new();
        for (var ring = 18; ring < frames.Length - 1; ring++)
            foreach (var side in (float[])[-1, 1])
            {
                var share = (float)ring / (frames.Length - 1);
                if (Noise.Hash(ring, (int)side + 5) > .35f + .6f * share) continue;
                var (place, turn) = frames[ring];
                float radius = HalfThickness(share) * 1.09f, wild = Noise.Uneven(41, ring, (int)side);
                Vector3 At(float angle, float along) =>
                    place + Vector3.Transform(new(side * Cos(angle) * radius * 1.04f, Sin(angle) * radius, along), turn);
                float low = -.30f + .22f * wild, high = low + .55f + .45f * share, thin = .016f + .022f * share,
                    leans = -.10f - .05f * wild;
                int a = embers.Point(At(low, .02f)), b = embers.Point(At(float.Lerp(low, high, .45f), leans * .5f - thin));
                int c = embers.Point(At(high, leans)), d = embers.Point(At(float.Lerp(low, high, .55f), leans * .5f + thin));
                if (side > 0) embers.Quad(a, b, c, d);
                else embers.Quad(d, c, b, a);
            }
        return embers;
    }

    /// <summary>Returns the colour of the scales: dark above, with pale plates below.</summary>
    private static Vector3 Hide(Vector3 place, (Vector3 Place, Quaternion Turn)[] frames)
    {
        var nearest = frames.MinBy(frame => Vector3.DistanceSquared(frame.Place, place));
        var side = Vector3.Transform(place - nearest.Place, Quaternion.Conjugate(nearest.Turn));
        var under = Math.Clamp(-side.Y / Max(side.Length(), .01f) * 2.4f - .8f, 0, 1);
        return Vector3.Lerp(ScaleColour * (1 + .22f * Noise.Uneven(7, (int)(place.X * 5), (int)(place.Z * 5 + place.Y * 7))), BellyColour,
            under);
    }

    /// <summary>Returns the weights of a point. Each bone moves its own stretch, and around a joint both neighbours do.</summary>
    private static Influences Weigh(Vector3 point, Vector3[] joints)
    {
        var (nearest, along, best) = (0, 0f, float.MaxValue);
        for (var bone = 0; bone < SerpentBody.Spine; bone++)
        {
            var axis = joints[bone + 1] - joints[bone];
            var share = Math.Clamp(Vector3.Dot(point - joints[bone], axis) / axis.LengthSquared(), 0, 1);
            var distanceSquared = Vector3.DistanceSquared(point, joints[bone] + axis * share);
            if (distanceSquared < best) (nearest, along, best) = (bone, share, distanceSquared);
        }
        Span<float> weights = stackalloc float[SerpentBody.Count];
        var other = Math.Clamp(along < .5f ? nearest - 1 : nearest + 1, 0, SerpentBody.Head);
        var shared = Math.Clamp(Abs(along - .5f) * 2 - .3f, 0, .7f) / 1.4f;
        weights[nearest] = 1 - shared;
        weights[other] += shared;
        return Influences.Strongest(weights);
    }
}
