using System.Numerics;
using Content.Places;
using Content.Plants;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// The way out: two pale pillars of stacked stone, a timber across them, strips of cloth, and the horns of a
/// mountain goat above it all.
/// </summary>
public sealed class Gate(Shape shape, Matrix4x4 frame, float half, Theme theme)
{
    private const float Height = 3.3f;
    private static readonly Vector3 Stone = new(.64f, .59f, .5f), Timber = new(.4f, .31f, .24f), Bone = new(.72f, .66f, .55f), Horn = new(.3f, .25f, .2f);
    private static readonly Vector3[] Cloth = [new(.66f, .47f, .2f), new(.42f, .16f, .17f), new(.66f, .47f, .2f), new(.3f, .28f, .27f)];
    private Dice dice = new(61);

    public void Build()
    {
        Pillar(-half);
        Pillar(half);
        Matrix4x4 beam = Matrix4x4.CreateTranslation(0, Height, 0) * frame;
        if (theme.Burnt > 0)
            // One end of the timber lies in the ash.
            beam = Matrix4x4.CreateTranslation(half, 0, 0) * Matrix4x4.CreateRotationZ(-.62f) * Matrix4x4.CreateTranslation(.3f - half, 0, .2f) * beam;
        shape.Block(beam, new(-half - .75f, 0, -.19f), new(half + .75f, .36f, .19f), theme.Weathered(Timber), .05f);
        if (theme.Burnt > 0)
            return;
        shape.Block(frame, new(-.16f, Height + .1f, -.3f), new(.16f, Height + .62f, -.14f), theme.Weathered(Bone), .05f);
        Sweep(-1);
        Sweep(1);
        for (int strip = 0; strip < Cloth.Length; strip++)
            Hang(half * (.3f + .16f * strip) * (strip % 2 == 0 ? -1 : 1), Cloth[strip]);
    }

    private void Pillar(float middle)
    {
        float low = -.4f;
        Matrix4x4 foot = Matrix4x4.CreateTranslation(middle, 0, 0) * frame;
        for (int course = 0; course < 7; course++)
        {
            bool cap = course == 6;
            float high = cap ? Height : low + .53f + dice.Around(.05f), wide = cap ? .66f : .6f - .028f * course + dice.Around(.025f);
            Vector3 stone = theme.Sooted(Stone * dice.Between(.84f, 1.05f) * (course == 0 ? .7f : 1));
            shape.Block(Matrix4x4.CreateRotationY(dice.Around(.06f)) * foot, new(-wide, low, -wide), new(wide, high, wide), stone, .035f);
            low = high - .01f;
        }
        if (theme.Snow > 0)
            shape.Block(foot, new(-.6f, Height - .02f, -.6f), new(.6f, Height + .1f, .6f), theme.Snowed(Stone, Vector3.UnitY), .1f);
    }

    /// <summary>A horn, ringed by the years.</summary>
    private void Sweep(float side)
    {
        Span<Vector3> spine = stackalloc Vector3[7];
        for (int i = 0; i < spine.Length; i++)
        {
            float turn = i / 6f * 2.3f;
            spine[i] = Vector3.Transform(new(side * (.12f + .62f * Sin(turn)), Height + .55f + .62f * (1 - Cos(turn)), .027f * i - .2f), frame);
        }
        Vector3 horn = theme.Weathered(Horn);
        new Greenery(shape).Bough(spine, .11f, .015f, 5, (ring, _) => horn * (ring % 2 == 0 ? .8f : 1.15f));
    }

    private void Hang(float x, Vector3 colour)
    {
        float length = dice.Between(.7f, 1.15f), drift = dice.Between(.1f, .3f);
        Vector3 At(float across, float down) => Vector3.Transform(new(x + across + drift * down * down, Height - down, -.21f - .1f * down), frame);
        Vector3 outward = Vector3.TransformNormal(-Vector3.UnitZ, frame), dye = theme.Weathered(colour);
        shape.Slab(At(-.13f, length * .5f), At(.13f, length * .5f), At(.14f, 0), At(-.14f, 0), outward, dye * .9f, dye);
        shape.Slab(At(-.1f, length), At(.12f, length * .92f), At(.13f, length * .5f), At(-.13f, length * .5f), outward, dye, dye * 1.1f);
    }
}
