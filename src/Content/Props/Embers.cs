using System.Numerics;
using Content.Land;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Coals that still creep along the line where the fire stopped.</summary>
public static class Embers
{
    public static void Add(Shape shape, Ground ground, int tries)
    {
        Dice dice = new(99);
        for (int coal = 0; coal < tries; coal++)
        {
            float far = Ground.ArenaRadius * MathF.Sqrt(dice.Next()), turn = dice.Next() * MathF.Tau;
            float x = far * MathF.Cos(turn), z = far * MathF.Sin(turn);
            float edge = Ground.FireLine(x, z);
            // The line glows in stretches, as wind finds it.
            if (edge < 0 || Noise.Soft(x * .3f, z * .3f + 60) < .44f)
                continue;
            float lean = dice.Next() * MathF.Tau, size = dice.Between(.01f, .04f), heat = edge * dice.Next();
            Vector3 place = new(x, ground.Height(x, z) + .015f, z);
            Vector3 across = new Vector3(MathF.Cos(lean), 0, MathF.Sin(lean)) * size, along = new(-across.Z, size * .6f, across.X);
            shape.Facet(place - across, place + across, place + along, Vector3.UnitY, new Vector3(.95f, .2f + .2f * heat, .05f), .4f + .6f * heat);
        }
    }
}
