using Battlefield.Audio;
using Battlefield.Strongholds;
using Content.Armies;
using Content.Strongholds.Marks;
using Content.Strongholds.Towers;
using Content.Strongholds.Walls;

namespace Battlefield.Scenes;

/// <summary>
/// Shows a tower's level, owner, damage and fall. It runs after the people, of whom the last to arrive raises the tower.
/// </summary>
[OnlyOne]
[Order(1)]
[Requires(typeof(TowerLook), typeof(DeckCrew))]
public sealed class TowerFigure : Component, IFeedbackTarget
{
    /// <summary>Share of its health below which a tower burns.</summary>
    private const float BurningHealthShare = .5f;

    /// <summary>Seconds in which the tent in a claimed ruin is put up or taken down.</summary>
    private const float TentSeconds = .4f;

    private Tower tower = null!;
    private TowerLook look = null!;
    private DeckCrew crew = null!;
    private Structure? claimTent;

    /// <summary>How far the tent stands, from 0 to 1.</summary>
    private float tentShare;

    private bool IsClaimedRuin => tower.IsRuin && look.Banner != Banner.Nobody;

    public void Feel(in FeedbackPulse what) => look.Flash(what.Flash, what.Seconds);

    protected override void OnStart()
    {
        (tower, look, crew) = (Get<Tower>()!, Get<TowerLook>()!, Get<DeckCrew>()!);
        look.Level = tower.Level.CurrentLevel;
        look.Banner = TeamColours.Of(Get<TeamMembership>()!.Value);
        // In matches between villages their tents stand from the beginning.
        tentShare = IsClaimedRuin ? 1 : 0;
        tower.Destroyed += Fall;
    }

    protected override void OnUpdate()
    {
        var level = tower.Level.CurrentLevel;
        if (level > look.Level) ShowLevel(level);
        else look.Level = level;
        look.Banner = TeamColours.Of(Get<TeamMembership>()!.Value);
        ShowClaim(IsClaimedRuin);
        if (!look.IsRising)
            foreach (var weapon in look.Weapons) weapon.Add<GunCrew>().Banner = look.Banner;
        crew.SetCrew(FighterKind.Archer, look.Banner, look.GuardPosts, tower.Inside.Archers);
        var healthBefore = look.Health;
        look.Health = tower.MaxHealth > 0 && !tower.IsRuin ? tower.Health / tower.MaxHealth : 1;
        if (healthBefore >= BurningHealthShare && look.Health < BurningHealthShare)
            BattleSounds.Instance.OrNull()?.Play("fireCatchesSounds", Transform.Position);
    }

    protected override void OnDestroy()
    {
        if (tower != null) tower.Destroyed -= Fall;
    }

    /// <summary>Shows a tent in the owner's colours beside a ruin. From the first level on, the tower itself wears them.</summary>
    private void ShowClaim(bool isClaimed)
    {
        if (claimTent == null && isClaimed) claimTent = ClaimTent.PutUp(Transform);
        if (claimTent == null) return;
        tentShare = Smooth.Toward(tentShare, isClaimed ? 1 : 0, Clock.Delta / TentSeconds);
        claimTent.Owner.SetActive(tentShare > 0);
        claimTent.Transform.LocalScale = new(1, MathF.Max(Smooth.Ease(tentShare), .05f), 1);
        if (isClaimed && claimTent.Banner != look.Banner) claimTent.Banner = look.Banner;
    }

    private void ShowLevel(int level)
    {
        // The old engines are still seen for a moment, but no longer shoot.
        foreach (var weapon in look.Weapons)
            if (weapon.Get<DeckWeapon>().OrNull() is { } engine) engine.Enabled = false;
        crew.Sink(look.Promote(level));
        BattleSounds.Instance.OrNull()?.Play("towerRises", Transform.Position);
        Add<PromotionMark>().Show(level, look.Model);
    }

    private void Fall(Tower fallen)
    {
        crew.Fall();
        foreach (var weapon in look.Weapons) weapon.Get<GunCrew>().OrNull()?.Fall();
        look.Collapse(fallen.BlastRadius);
        Get<PromotionMark>().OrNull()?.Hide();
    }
}
