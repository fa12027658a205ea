using Content.Land;
using Content.Places;

namespace Battlefield.Land;

/// <summary>
/// The game's painted ranges behind a battle's own hills. The battle camera never looks up so far; whoever shows the land
/// from the side needs them.
/// </summary>
public static class FarMountains
{
    /// <summary>How much further away they stand than from an arena, and how deep their feet lie.</summary>
    private const float Away = 3.2f, Sunk = 210;

    public const float FarPlane = Vista.FarPlane * Away;

    public static void Raise(Vector3 middle)
    {
        Mountains.Prepare();
        var range = new SceneObject("Far mountains").Transform;
        (range.Position, range.LocalScale) = (middle - Vector3.UnitY * Sunk, new(Away));
        foreach (var piece in new Vista(Surfaces.Ridge, null, Mountains.Painting).Build())
        {
            if (piece.Name is "Skirt" or "ValleyFloor" or "Panorama_Near") continue;   // the land itself takes their place
            var shown = new SceneObject(piece.Name, range).Add<MeshRenderer>();
            (shown.Mesh, shown.Material, shown.Shadows, shown.TakesShadows) = (piece.Mesh, piece.Material, ShadowMode.Off, false);
        }
    }
}
