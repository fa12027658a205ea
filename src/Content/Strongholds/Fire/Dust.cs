using System.Numerics;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>Ring of dust that something heavy raises, and that is gone after a moment.</summary>
internal static class Dust
{
    private const float Seconds = 2;

    /// <summary>Mesh of the ring for a radius of one metre. It is scaled to others.</summary>
    private static readonly Lazy<Mesh> Ring = new(static () =>
    {
        const int count = 26;
        const float drag = 4;
        Dice dice = new(51);
        return Puffs.Make("DustRing", count, i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count + dice.Around(.1f));
            var speed = dice.Between(.25f, .5f) * drag;
            return new Puff
            {
                From = new(sin * .85f, .06f, cos * .85f), Velocity = new(sin * speed, dice.Between(.1f, .25f), cos * speed),
                Drag = drag, Delay = dice.Between(0, .1f), Lifetime = dice.Between(.8f, 1.5f), StartSize = .14f,
                EndSize = dice.Between(.3f, .46f), Tint = new(new Vector3(.58f, .5f, .39f) * dice.Between(.9f, 1.1f), .55f),
                Wind = .3f,
            };
        }, new(new(-3, -1, -3), new(3, 3, 3)));
    });

    /// <summary>Shows a ring of dust around a place.</summary>
    /// <param name="radius">Metres from the middle at which the dust begins.</param>
    public static void Puff(Vector3 at, float radius)
    {
        var material = Puffs.Material(Colour.White);
        material.Set("_Start", Clock.ToShaderTime(Clock.Now));
        var dust = MeshSpawning.ShowUnshadowed(Ring.Value, material, at);
        dust.Transform.LocalScale = new(radius);
        dust.Owner.Destroy(Seconds);
    }
}
