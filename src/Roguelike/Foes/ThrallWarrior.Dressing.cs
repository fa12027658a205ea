using Content.Shaders;

namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private const float EliteScale = 1.12f;

    private SceneObject? drumVisual;

    public void GiveDrum()
    {
        DressFlags |= Dress.Drum;
        if (drumVisual != null) return;
        drumVisual = new("Vota", visual != null ? visual : Transform);
        drumVisual.Transform.PlaceLocally(new(.34f, .78f, .16f), Turns.About(Vector3.UnitZ, 78));
        drumVisual.Transform.LocalScale = new(.46f, .2f, .46f);
        var shown = drumVisual.Add<MeshRenderer>();
        shown.Mesh = Primitives.Cylinder;
        shown.Material = new(ContentShaders.Find("Roguelike/Character")) { Colour = new(.55f, .36f, .2f) };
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
        if (health == null || RoguelikeNetworkManager.IsRemoteClient) return;
        health.SetMaxHealth(health.MaxHealth * factor, preserveHealthRatio: false);
        health.ResetToFull();
        lastHealthSeen = health.CurrentHealth;
    }
}
