using Battlefield.Strongholds;
using Content.Strongholds.Camps;

namespace Battlefield.Casting;

/// <summary>Shows whose a camp is.</summary>
[OnlyOne]
[Requires(typeof(CampLook))]
public sealed class CampFigure : Component
{
    private EnemyCamp camp = null!;
    private CampLook look = null!;

    protected override void OnStart()
    {
        (camp, look) = (Get<EnemyCamp>()!, Get<CampLook>()!);
        camp.Changed += Show;
        Show(camp);
    }

    protected override void OnDestroy()
    {
        if (camp != null) camp.Changed -= Show;
    }

    private void Show(EnemyCamp changed)
    {
        var fate = changed.IsCaptured ? CampFate.Captured : CampFate.Hostile;
        if (look.Fate != fate) look.Fate = fate;
        look.Banner = Banners.Of(changed.ClaimerTeam);
    }
}
