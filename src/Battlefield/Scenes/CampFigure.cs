using Battlefield.Audio;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Content.Armies;
using Content.Armies.Effects;
using Content.Strongholds.Camps;

namespace Battlefield.Scenes;

/// <summary>Shows who owns a camp, and above it how soon it sends its next raid.</summary>
[OnlyOne]
[Requires(typeof(CampLook), typeof(DeckCrew))]
public sealed class CampFigure : Component
{
    /// <summary>Seconds for which a camp lies in ruins after its captors have lost it.</summary>
    private const float RuinSeconds = 25;

    /// <summary>Metres above the camp at which the bar stands that fills up until the next raid, and the bar's width.</summary>
    private const float BarHeight = 9, BarWidth = 7;

    private static readonly Colour NextRaidColour = new(1, .54f, .12f);

    private EnemyCamp camp = null!;
    private BuildingHealthBar nextRaidBar = null!;
    private CampLook look = null!;
    private double ruinedUntil;

    protected override void OnStart()
    {
        (camp, look) = (Get<EnemyCamp>()!, Get<CampLook>()!);
        camp.Changed += Show;
        nextRaidBar = ArmyView.Of(this).Bars.Add();
        (nextRaidBar.At, nextRaidBar.Width, nextRaidBar.Colour, nextRaidBar.ShowsLoss) =
            (Transform.Position + new Vector3(0, BarHeight, 0), BarWidth, NextRaidColour, false);
        Show(camp);
    }

    protected override void OnUpdate()
    {
        if (ruinedUntil > 0 && Clock.Now >= ruinedUntil)
        {
            ruinedUntil = 0;
            Show(camp);
        }
        var progress = Get<EnemySpawner>()!.SpawnProgress;
        (nextRaidBar.IsShown, nextRaidBar.Health) = (progress is not null, progress ?? 0);
        Get<DeckCrew>()!.SetCrew(camp.IsCaptured ? FighterKind.Archer : FighterKind.Slinger, look.Banner, look.GuardPosts, look.GuardPosts.Count);
    }

    protected override void OnDestroy()
    {
        if (camp != null) camp.Changed -= Show;
    }

    private void Show(EnemyCamp changed)
    {
        if (look.Fate == CampFate.Captured && !changed.IsCaptured) ruinedUntil = Clock.Now + RuinSeconds;
        var fate = changed.IsCaptured ? CampFate.Captured : ruinedUntil > 0 ? CampFate.Destroyed : CampFate.Hostile;
        var isNew = look.Fate != fate;
        if (isNew) look.Fate = fate;
        look.Banner = TeamColours.Of(changed.OwnerTeam);
        if (isNew && fate == CampFate.Captured) BattleSounds.Instance.OrNull()?.Play("campTaken", Transform.Position);
    }
}
