using Content.Shaders;

namespace Roguelike.Foes;

/// <summary>Builds a stream of fire between two points from cards that lie along it and turn to the camera.</summary>
public static class FireStream
{
    /// <summary>Returns the material of a stream, which is orange unless its colours are set.</summary>
    /// <param name="intensity">Brightness; that of overlapping streams adds up.</param>
    public static Material StreamMaterial(float intensity)
    {
        Material fire = new(ContentShaders.Find("Roguelike/Breath"));
        fire.Set("_Intensity", intensity);
        return fire;
    }

    /// <summary>Returns a new card. <see cref="Stretch"/> gives it its place.</summary>
    public static Transform Card(string name, Material fire, Transform? parent = null)
    {
        var card = new SceneObject(name, parent).Add<MeshRenderer>();
        (card.Mesh, card.Material, card.Shadows, card.TakesShadows) = (Primitives.Quad, fire, ShadowMode.Off, false);
        return card.Transform;
    }

    /// <summary>Stretches a card from the mouth to the end of its stream, and turns its face to the camera.</summary>
    /// <param name="width">Metres.</param>
    public static void Stretch(Transform card, Vector3 mouth, Vector3 end, float width)
    {
        var camera = Camera.Main;
        if (camera == null) return;
        Vector3 offset = mouth - end, direction = offset.Unit(), middle = (mouth + end) / 2;
        var facing = (camera.Transform.Position - middle).Along(direction).Unit();
        card.Place(middle, Rotations.Look(facing == Vector3.Zero ? Vector3.UnitY : facing, direction));
        card.LocalScale = new(width, offset.Length(), 1);
    }
}
