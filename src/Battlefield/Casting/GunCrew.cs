using Battlefield.Strongholds;
using Content.Armies;
using Content.Armies.Films;

namespace Battlefield.Casting;

/// <summary>The builder who serves a tower's engine: he turns with it, and works while it is being loaded.</summary>
[OnlyOne]
[Requires(typeof(ArtilleryWeaponAnimation))]
public sealed class GunCrew : Component
{
    /// <summary>Position behind the engine, out of its way.</summary>
    private static readonly Vector3 Place = new(.85f, 0, -.75f);

    private ArtilleryWeaponAnimation works = null!;
    private FighterView man = null!;

    /// <summary>Colours of the side that the builder belongs to.</summary>
    public Banner Banner
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (man is not null) man.Banner = value;
        }
    }

    = Banner.Nobody;

    /// <summary>Lets the builder fall with the walls.</summary>
    public void Fall() => man?.Die(Transform.Position - Transform.Parent!.Position, force: 4);

    protected override void OnStart()
    {
        works = Get<ArtilleryWeaponAnimation>()!;
        var post = new SceneObject("Gunner", Transform).Transform;
        post.PlaceLocally(Place, Rotations.About(Vector3.UnitY, -40));
        man = ArmyView.Of(this).Enlist(FighterKind.Builder, post, Banner, onDeck: true);
    }

    protected override void OnUpdate() => man.SetIdleAct(works.IsCycling && !works.IsWindingUp ? FighterAct.Work : FighterAct.Stand);
}
