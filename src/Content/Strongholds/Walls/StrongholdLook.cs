using System.Numerics;
using Content.Armies;
using Content.Strongholds.Fire;
using Engine;

namespace Content.Strongholds.Walls;

/// <summary>
/// How a stronghold looks, whatever it is: it stands where its object does, its front against the z axis, in its owner's colour. It
/// knows no rules.
/// </summary>
public abstract class StrongholdLook : Component
{
    private Structure? stands;
    private TowerFires? fires;

    /// <summary>Whose colour its cloth wears.</summary>
    public Banner Banner
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (stands != null) stands.Banner = value;
        }
    }

    = Banner.Nobody;

    /// <summary>What stands there now. Marks over it measure themselves by it.</summary>
    public SceneObject Model => Standing.Owner;

    /// <summary>Built when it is first needed: while a scene is being put up, others ask before anything in it is created.</summary>
    private protected Structure Standing
    {
        get
        {
            if (stands == null) Rebuild();
            return stands!;
        }
    }

    /// <summary>Whether it has been built yet; until then changes only say how it will be.</summary>
    private protected bool IsBuilt => stands != null;

    protected override void OnCreate() => _ = Standing;

    private protected abstract Structure Build();

    private protected void Rebuild()
    {
        if (stands != null) stands.Owner.Destroy();
        fires = null;
        stands = Build();
        stands.Banner = Banner;
    }

    /// <summary>Leaves what stands there to somebody else; what belongs there then is built anew when it is next needed.</summary>
    private protected Structure Release()
    {
        var released = Standing;
        stands = null;
        return released;
    }

    /// <summary>Shows what it suffers; the fires are laid when they are first needed.</summary>
    private protected void Suffer(float health, Vector3 smokesAt, float wide, Func<Vector4[]> burns)
    {
        if (fires == null)
        {
            if (health >= 1) return;
            fires = Standing.Add<TowerFires>();
            fires.Kindle(smokesAt, wide, burns());
        }
        fires.Set(health);
    }
}
