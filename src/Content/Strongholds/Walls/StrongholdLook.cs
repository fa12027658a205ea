using System.Numerics;
using Content.Armies;
using Content.Strongholds.Fire;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>
/// Appearance of a stronghold of any kind, in its owner's colour. It stands at its object's place, and its front faces -z. It knows no
/// rules.
/// </summary>
public abstract class StrongholdLook : Component
{
    private Structure? structure;
    private TowerFires? fires;

    /// <summary>Banner of its owner, which colours its cloth.</summary>
    public Banner Banner
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (structure != null) structure.Banner = value;
        }
    }

    = Banner.Nobody;

    /// <summary>Object of the building that stands there now. Marks over the building take its size from it.</summary>
    public SceneObject Model => Standing.Owner;

    /// <summary>The building. It is created when first needed, since other objects may ask for it before this one's OnCreate.</summary>
    private protected Structure Standing
    {
        get
        {
            if (structure == null) Rebuild();
            return structure!;
        }
    }

    /// <summary>Whether the building has been created. Until then, a change only affects how it will look.</summary>
    private protected bool IsBuilt => structure != null;

    /// <summary>Returns the metres along a ray to the building's walls or cloth, or infinity if it meets neither.</summary>
    public virtual float Hit(Ray ray) =>
        MathF.Min(Hit(Standing.Model.Body, Standing.Transform, ray), Hit(Standing.Model.Cloth, Standing.Transform, ray));

    protected override void OnCreate() => _ = Standing;

    /// <summary>Returns the metres along a ray to a mesh that is shown at a place, or infinity if it doesn't meet it.</summary>
    private protected static float Hit(Mesh mesh, Transform place, Ray ray) =>
        mesh.Hit(Vector3.Transform(ray.Origin, place.ToLocal), Vector3.TransformNormal(ray.Direction, place.ToLocal));

    /// <summary>Creates the building as it should look now.</summary>
    private protected abstract Structure Build();

    /// <summary>Replaces the building with a new one.</summary>
    private protected void Rebuild()
    {
        if (structure != null) structure.Owner.HideAndDestroy();
        fires = null;
        structure = Build();
        structure.Banner = Banner;
    }

    /// <summary>
    /// Hands the current building over to the caller, but not the smoke over it. A new building is created when it is next needed.
    /// </summary>
    private protected Structure Release()
    {
        var released = Standing;
        if (fires != null) fires.LeaveSmoke();
        structure = null;
        return released;
    }

    /// <summary>Shows the damage. The fires are created when they are first needed.</summary>
    private protected void ShowDamage(float health, Vector3 smokePlace, float smokeRadius, Func<Vector4[]> findFlames)
    {
        if (fires == null)
        {
            if (health >= 1) return;
            fires = Standing.Add<TowerFires>();
            fires.Kindle(smokePlace, smokeRadius, findFlames());
        }
        fires.Set(health);
    }
}
