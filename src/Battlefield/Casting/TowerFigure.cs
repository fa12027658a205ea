using Battlefield.Forces;
using Battlefield.Hearing;
using Battlefield.Strongholds;
using Content.Strongholds.Marks;
using Content.Strongholds.Towers;

namespace Battlefield.Casting;

/// <summary>Shows a tower as it stands: its level, its owner, its wounds, its fall.</summary>
[OnlyOne]
[Requires(typeof(TowerLook))]
public sealed class TowerFigure : Component, IFeeling
{
    private Tower tower = null!;
    private TowerLook look = null!;

    public void Feel(in Sensation what) => look.Flash(what.Flash, what.Seconds);

    protected override void OnStart()
    {
        (tower, look) = (Get<Tower>()!, Get<TowerLook>()!);
        look.Level = tower.TowerLevelController.CurrentLevel;
        Arms.Man(look);
        tower.Destroyed += Fall;
    }

    protected override void OnUpdate()
    {
        var level = tower.TowerLevelController.CurrentLevel;
        if (level != look.Level)
        {
            if (level > look.Level) Promote(level);
            else look.Level = level;
            Arms.Man(look);
        }
        look.Banner = Banners.Of(Get<TeamMembership>()!.Value);
        look.Health = tower.MaxHealth > 0 && !tower.IsRuin ? tower.Health / tower.MaxHealth : 1;
        Get<RangedAttackProfileComponent>()!.ProjectileSpawnPoint = look.Deck;
    }

    protected override void OnDestroy()
    {
        if (tower != null) tower.Destroyed -= Fall;
    }

    private void Promote(int level)
    {
        look.Promote(level);
        Add<PromotionMark>().Show(level, look.Model);
    }

    private void Fall(Tower fallen) => look.Collapse(fallen.BlastRadius);
}
