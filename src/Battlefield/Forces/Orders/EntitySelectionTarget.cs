using Engine.Physics;

namespace Battlefield.Forces;

/// <summary>An object that a player can select with a tap.</summary>
[OnlyOne]
public sealed class EntitySelectionTarget : Component
{
    /// <summary>Layer of the colliders that only taps look for.</summary>
    public const int SelectionLayer = 12;

    public const string HitTargetName = "SelectionHitTarget";

    private const float Thinnest = .01f;

    public bool IsSelected { get; private set; }

    /// <summary>Of several objects under a tap, the one with the highest priority is selected.</summary>
    public int Priority { get; private set; }

    public static EntitySelectionTarget Ensure(SceneObject owner) =>
        owner != null ? owner.Add<EntitySelectionTarget>() : throw new ArgumentNullException(nameof(owner));

    public void ConfigurePriority(int selectionPriority) => Priority = selectionPriority;

    public void SetSelected(bool selected) => IsSelected = selected;

    /// <summary>Adds an upright capsule that taps can hit, and that collides with nothing else.</summary>
    public void EnsureSelectionHitTarget(Vector3 localCenter, float radius, float height)
    {
        var found = Transform.Child(HitTargetName);
        var target = found != null ? found.Owner : new SceneObject(HitTargetName, Transform);
        target.Layer = SelectionLayer;
        target.Transform.PlaceLocally(Vector3.Zero, Quaternion.Identity);
        target.Transform.LocalScale = Vector3.One;
        var existing = target.Get<CapsuleCollider>();
        var capsule = existing != null ? existing : target.Add<CapsuleCollider>();
        capsule.IsTrigger = true;
        capsule.Centre = localCenter;
        capsule.Radius = MathF.Max(radius, Thinnest);
        capsule.Height = MathF.Max(height, 2 * capsule.Radius);
    }
}
