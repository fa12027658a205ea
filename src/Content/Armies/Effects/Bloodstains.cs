using System.Numerics;

using Content.Effects;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Armies.Effects;

/// <summary>Bloodstains on the ground: the last 160 of them, in one draw call.</summary>
public sealed class Bloodstains : BatchRenderer
{
    private const int MaxStains = 160;
    private const float StainSeconds = 30, HeightAboveGround = .04f;

    /// <summary>The stains. Each shows one of the four cells of its texture, since a moment of the army's clock.</summary>
    private readonly (Vector3 At, float Turn, float Size, int Cell, double Since)[] stains = new (Vector3, float, float, int, double)[MaxStains];
    private readonly Dice dice = new(11);
    private int nextStain;

    /// <summary>Box around all places where blood was shed. Most fighters have left them long before the stains fade.</summary>
    private Bounds spilled;

    public override Bounds Bounds => spilled.Grown(1);

    internal ArmyView Army { get; set; } = null!;

    /// <param name="kills">Whether the blow killed. Such a blow always leaves a stain, others seldom do.</param>
    public void Splash(Vector3 at, Vector3 direction, bool kills)
    {
        if (!kills && !dice.Chance(.10f)) return;
        // In the texture blood flies to the right, so a stain is turned by a quarter less than the blow.
        stains[nextStain] = (at + direction with { Y = 0 } * dice.Between(.2f, .8f), MathF.Atan2(direction.X, direction.Z) - MathF.PI / 2,
            kills ? dice.Between(.5f, .85f) : dice.Between(.25f, .4f), dice.Below(4), Army.Now);
        spilled = spilled.With(stains[nextStain].At);
        nextStain = (nextStain + 1) % MaxStains;
    }

    protected override void OnCreate() => Material = new(Shader.Find("Particles/Multiply")) { Texture = BloodTexture.Atlas };

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        for (var i = 0; i < MaxStains; i++)
        {
            var (at, turn, size, cell, since) = stains[i];
            var age = (float)(Army.Now - since);
            if (size == 0 || age > StainSeconds) continue;
            var (sin, cos) = MathF.SinCos(turn);
            Vector3 x = new Vector3(cos, 0, -sin) * size, z = new Vector3(sin, 0, cos) * size;
            // A stain appears within a fifth of a second and fades in its last eight.
            Vector4 red = new(.52f, .26f, .22f, .58f * MathF.Min(1, age * 5) * MathF.Min(1, (StainSeconds - age) / 8));
            var (u, v) = (cell % 2 * .5f, cell / 2 * .5f);
            var quad = corners.Quads(1);
            quad[0] = new(OnGround(at - x - z), red, new(u, v, 0, 0));
            quad[1] = new(OnGround(at - x + z), red, new(u, v + .5f, 0, 0));
            quad[2] = new(OnGround(at + x + z), red, new(u + .5f, v + .5f, 0, 0));
            quad[3] = new(OnGround(at + x - z), red, new(u + .5f, v, 0, 0));
        }

        Vector3 OnGround(Vector3 at) => at with { Y = (Army.Ground?.Invoke(at.X, at.Z) ?? at.Y) + HeightAboveGround };
    }
}
