using Application.Abilities;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// Hints at what players wouldn't find out by themselves. In villages for beginners each is given once, when it can first help.
public sealed partial class BattleInterface
{
    private const string StormHint = "Send them all at once: the first one rouses the camp";

    /// <summary>Number of raiders that are worth a thicket.</summary>
    private const int ThicketCrowd = 4;

    /// <summary>Real seconds between two checks whether a hint could help.</summary>
    private const float HintInterval = .5f;

    /// <summary>Hints that the player has been given.</summary>
    private readonly HashSet<string> hinted = [];

    private double nextHint;

    private void GiveHints()
    {
        // A pad can't tap the ruin at which the arrow points.
        if (tapHint.OrNull() is { Place: not null } && GamepadMap.ActiveThisFrame) Hint("RB: next place. D-pad and A: send people");
        foreach (var spawner in Commander.BattleWaves!.Spawners)
            if (IsEndless(spawner)) TellOnce("A roused camp keeps raiding until you take it");
        if (!HelpStartsExpanded || Clock.RealNow < nextHint) return;
        nextHint = Clock.RealNow + HintInterval;
        if (Commander.BattleWaves!.LivingEnemyCount >= ThicketCrowd && abilities.StateOf(AbilityCatalog.Thicket.Id).Ready)
            Hint("Use THICKET on their road to slow the raiders");
    }

    /// <summary>Whether a camp has sent all its announced raids and sends more, so that the battle can't end before it is taken.</summary>
    private bool IsEndless(EnemySpawner spawner) =>
        spawner != null && spawner.IsEndless && spawner.IsLastWave && spawner.Get<EnemyCamp>()!.AggroVillage == Village;

    /// <summary>Tells a beginner something once in a battle.</summary>
    private void Hint(string words)
    {
        if (HelpStartsExpanded) TellOnce(words);
    }

    /// <summary>Tells every player something once in a battle.</summary>
    private void TellOnce(string words, float seconds = BattleHud.NoticeSeconds)
    {
        if (hinted.Add(words)) hud.Tell(words, seconds);
    }

    /// <summary>Says what becomes of people for whom there is no room.</summary>
    private void TellOfRoom(RecruitState sent)
    {
        if (sent.Need is not { Open: 0 }) return;
        if (Commander.SelectedDestination.OrNull()?.Get<Tower>() is not null && recruits.Any(static other => other.Need is { Open: > 0 }))
        {
            hud.Answer("They'll wait outside. Send the others it needs");
            return;
        }
        hud.Answer("No room inside: they'll stand guard at the gate");
        Hint("Use RECALL to bring home those left outside");
    }

    /// <summary>Shows what the player should know of the place that he has selected.</summary>
    private void TellOfPlace(EntitySelectionTarget? chosen)
    {
        hud.RemoveAnswer();
        TellOfWalls(chosen);
        if (match == null) TellOfStorming(chosen);
    }

    private void TellOfStorming(EntitySelectionTarget? chosen)
    {
        if (chosen.OrNull()?.Get<EnemyCamp>().OrNull() is { IsCaptured: false, IsAlarmed: false } && hinted.Add(StormHint)) hud.Answer(StormHint);
    }
}
