using System.Numerics;
using Content.Places;
using Content.Plants;
using Content.Strongholds.Marks;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Thicket;

/// <summary>Thorns that grow out of the ground to slow foes down, and the leaves that drift over them.</summary>
public sealed class ThicketPatch : Component
{
    /// <summary>Share of its size that a plant has when it sprouts.</summary>
    private const float SeedlingShare = .05f;

    /// <summary>Seconds in which the plants shrink away at the end.</summary>
    private const float WitherSeconds = .6f;

    private readonly List<(Transform Plant, float Size, Quaternion Turn, float Phase)> plants = [];
    private readonly List<(Transform Leaf, Vector3 Origin)> leaves = [];
    private RangeRing ring = null!;
    private float age;

    /// <summary>Age from which the plants shrink away.</summary>
    private float witheringAge = float.PositiveInfinity;

    /// <summary>Speed of the plants relative to game time, so that they can pause with the battle.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Number of plants, without the drifting leaves.</summary>
    public int Plants => plants.Count;

    /// <summary>Lets a thicket grow. The function returns the ground's height at x and z.</summary>
    public static ThicketPatch Grow(Vector3 at, float radius, Func<float, float, float> ground)
    {
        var patch = new SceneObject("Thicket").Add<ThicketPatch>();
        patch.Transform.Position = at;
        Material leaf = new(Shader.Find("Sprites/Default"), "ThicketLeaf");
        var leafMesh = Leaf();
        for (var slot = 0; slot < ThicketLayout.Count; slot++)
        {
            var offset = ThicketLayout.Position(slot, radius);
            float x = at.X + offset.X, z = at.Z + offset.Y;
            Vector3 foot = new(x, ground(x, z), z);
            // Two in five plants are ferns.
            var isGrass = slot % 5 >= 3;
            var kind = isGrass ? "Fern_A" : slot % 2 == 0 ? "ThornShrub_A" : "ThornShrub_B";
            var plant = patch.Transform.Show(Flora.Mesh(kind), SharedMaterials.SwayingPlant);
            var restRotation = Rotations.About(Vector3.UnitY, slot * 137.5f);
            var size = isGrass ? 1.7f : (.95f + .5f * ThicketLayout.Variation(slot, 4)) * 1.85f;
            plant.Transform.Place(foot, restRotation);
            plant.Transform.LocalScale = new(size * SeedlingShare);
            patch.plants.Add((plant.Transform, size, restRotation, ThicketLayout.Variation(slot, 5) * MathF.Tau));
            if (slot % 5 != 0) continue;
            var drifting = patch.Transform.ShowUnshadowed(leafMesh, leaf);
            drifting.Transform.LocalScale = default;
            patch.leaves.Add((drifting.Transform, foot + new Vector3(0, .6f, 0) - at));
        }
        patch.ring = RangeRing.Draw(at, radius, ground, new(.66f, .8f, .34f, .95f), broken: false);
        patch.ring.Transform.SetParent(patch.Transform);
        return patch;
    }

    /// <summary>Ends the thicket. Its ring is gone at once, since it no longer slows anybody down; the plants shrink away.</summary>
    public void Wither()
    {
        witheringAge = age;
        ring.Owner.Destroy();
        Owner.Destroy(WitherSeconds);
    }

    protected override void OnLateUpdate()
    {
        if (Clock.Delta * TimeScale <= 0) return;
        age += Clock.Delta * TimeScale;
        var left = 1 - Smooth.Ease((age - witheringAge) / WitherSeconds);
        foreach (var (plant, size, restRotation, phase) in plants)
        {
            var grown = Smooth.Ease((age - .025f * phase) / .55f);
            plant.LocalScale = new(size * left * float.Lerp(SeedlingShare, 1, grown));
            plant.LocalRotation = restRotation * Rotations.Euler(2 * MathF.Sin(phase + 1.6f * age), 0, 1.5f * MathF.Cos(phase + 1.2f * age));
        }
        for (var i = 0; i < leaves.Count; i++)
        {
            var time = 2.4f * i + .7f * age;
            Vector3 drift = new(.6f * MathF.Sin(time), .35f + .3f * MathF.Sin(.8f * time), .45f * MathF.Cos(time));
            leaves[i].Leaf.PlaceLocally(leaves[i].Origin + drift, Rotations.Euler(55 + 25 * MathF.Sin(time), 35 * time, 65 * time));
            leaves[i].Leaf.LocalScale = new(.42f * left * Math.Clamp(age / .7f, 0, 1));
        }
    }

    private static Mesh Leaf()
    {
        Vector4 rim = new(.65f, .8f, .28f, .8f);
        return new Mesh("Thicket leaf")
        {
            Positions = [new(0, .7f, 0), new(-.3f, 0, 0), new(0, -.55f, 0), new(.3f, 0, 0), default],
            Colours = [rim, rim, rim, rim, new(.88f, .88f, .46f, .9f)],
            Triangles = [0, 1, 4, 1, 2, 4, 2, 3, 4, 3, 0, 4],
        }.WithBounds();
    }
}
