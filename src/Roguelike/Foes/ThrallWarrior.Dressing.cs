using Content.Shaders;

namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private const float EliteScale = 1.12f;

    private SceneObject? drumVisual;

    public void GiveDrum()
    {
        DressFlags |= Dress.Drum;
        if (drumVisual != null || DrumTemplate is null) return;
        var body = visual != null ? visual : Transform;
        var hips = Transform.Descendant("Hips");
        drumVisual = DrumTemplate.Spawn(body);
        drumVisual.Name = "Vota";
        drumVisual.Transform.PlaceLocally(new(.3f, .8f, .2f), Turns.About(Vector3.UnitZ, 78));

        // From here on it hangs from his belt and bends with him.
        if (hips != null) drumVisual.Transform.SetParent(hips);
    }

    private void Wear(Dress dress, int coat)
    {
        DressFlags |= dress;
        if (coat != 1) Transform.LocalScale = new(EliteScale);
        var shown = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (shown != null && coat < Coats.Length && Coats[coat] is { } material) shown.Material = material;
    }

    private void Toughen(float factor)
    {
        if (Health != null && !RoguelikeNetworkManager.IsRemoteClient) SetHealth(Health.MaxHealth * factor);
    }
}
