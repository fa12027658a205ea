using Application.Match.Status;
using Battlefield.Match.Shell;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Match;

/// <summary>A battle of the campaign: directs the camps' raids at the player's village, and decides whether the battle is won or lost.</summary>
[OnlyOne]
public sealed class CampaignMatch : Component, ISimulationBehaviour
{
    private BattleWaves battleWaves = null!;
    private Commander commander = null!;
    private EnemyCamp[] camps = [];

    /// <summary>Whether a victory opens the next village.</summary>
    public bool AdvancesCampaign { get; set; } = true;

    /// <summary>Called by the code that builds the scene, before the match begins.</summary>
    public void Configure(BattleWaves waves, Commander localCommander, IEnumerable<EnemyCamp> authoredCamps) =>
        (battleWaves, commander, camps) = (waves, localCommander, [.. authoredCamps]);

    protected override void OnStart()
    {
        battleWaves.OnGameCompleted += RecordCompletion;
        AssignUnclaimedCamps();
        if (camps.Length == 0 && battleWaves.HasOnlyOptionalSpawners)
            throw new InvalidOperationException("A battle without a camp to take or a wave to survive would be won at once.");
        MatchDayNightRuntime.Install(this, battleWaves).Cycle.Begin();
        if (!commander.EnsureMatchCommands())
            throw new InvalidOperationException("PvE match command scope could not be initialized.");
    }

    protected override void OnLateUpdate()
    {
        AssignUnclaimedCamps();
        int standing = 0, captured = 0;
        foreach (var camp in camps)
        {
            if (camp == null) continue;
            standing++;
            if (camp.IsCaptured) captured++;
        }
        // A player who loses his village together with the last foe has lost. Both deaths are known here, so it is decided once.
        if (commander.LocalVillage.OrNull() is { IsDefeated: true })
        {
            battleWaves.EndGame(false);
            return;
        }
        PvEMatchSnapshot now = new(true, battleWaves.HasEnded, battleWaves.AreAllSpawnersComplete, standing, captured);
        if (PvEMatchPolicy.Evaluate(now) == PvEMatchDecision.EndWithVictory) battleWaves.EndGame(true);
    }

    protected override void OnDestroy()
    {
        if (battleWaves != null) battleWaves.OnGameCompleted -= RecordCompletion;
    }

    private void AssignUnclaimedCamps()
    {
        if (commander.LocalVillage.OrNull() is not { } village) return;
        foreach (var camp in camps)
            if (camp != null && !camp.IsCaptured && camp.OwnerVillage == null && camp.AggroVillage == null)
                camp.AssignAggroVillage(village, false);
    }

    private void RecordCompletion(bool success, int points)
    {
        if (success && AdvancesCampaign) MapProgressionStore.RecordCompleted(Owner.Scene.Name);
    }
}
