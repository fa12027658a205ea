using Battlefield.Strongholds;
using Content.Armies;
using Content.Armies.BakedPoses;

namespace Battlefield.Scenes;

/// <summary>The builder who serves a tower's engine: he turns with it, and works while it is being loaded.</summary>
[OnlyOne]
[Requires(typeof(ArtilleryWeaponAnimation))]
public sealed class GunCrew : Component
{
    /// <summary>Position behind the engine, out of its way.</summary>
    private static readonly Vector3 Place = new(.85f, 0, -.75f);

    private ArtilleryWeaponAnimation animation = null!;
    private FighterView builder = null!;

    /// <summary>Colours of the side that the builder belongs to.</summary>
    public Banner Banner
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (builder is not null) builder.Banner = value;
        }
    }

    = Banner.Nobody;

    /// <summary>Lets the builder fall with the walls.</summary>
    public void Fall() => builder?.Die(Transform.Position - Transform.Parent!.Position, force: 4);

    protected override void OnStart()
    {
        animation = Get<ArtilleryWeaponAnimation>()!;
        var post = new SceneObject("Gunner", Transform).Transform;
        post.PlaceLocally(Place, Rotations.About(Vector3.UnitY, -40));
        builder = ArmyView.Of(this).Enlist(FighterKind.Builder, post, Banner, onDeck: true);
    }

    protected override void OnUpdate() => builder.SetIdleAct(animation.IsCycling && !animation.IsWindingUp ? FighterAct.Work : FighterAct.Stand);
}
