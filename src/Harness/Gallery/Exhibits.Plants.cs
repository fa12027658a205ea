using Content.Places;
using Content.Plants;

namespace Harness.Gallery;

internal static partial class Exhibits
{
    /// <summary>Shows all plants of battles, and behind each its two simpler meshes for high cameras.</summary>
    private static void Plants(Meadow meadow)
    {
        Material tree = new(SharedMaterials.SwayingTree), low = new(SharedMaterials.SwayingPlant);
        foreach (var material in (ReadOnlySpan<Material>)[tree, low]) material.SetKeyword("RL_NO_DITHER", true);
        var column = 0;
        foreach (var kind in BattleTrees.Names)
        {
            var (x, z) = ((column % 10 - 4.5f) * 5.6f, column++ / 10 * -7f);
            foreach (var (mesh, distance) in (ReadOnlySpan<(Mesh, float)>)
                [(BattleTrees.Mesh(kind), 0), (BattleTrees.FarMesh(kind), 16), (BattleTrees.FartherMesh(kind), 32)])
            {
                var plant = new SceneObject(kind).Add<MeshRenderer>();
                (plant.Mesh, plant.Material) = (mesh, mesh.Bounds.Size.Y > 3 ? tree : low);
                plant.Transform.Position = meadow.On(x, z + distance);
            }
        }
    }
}
