using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// Hints and warnings for matches between villages.
public sealed partial class BattleInterface
{
    private const string ForeignRuin = "Only the village of that color can rebuild this", AlliesRuin = "Only your ally can rebuild this";
    private const string NoWay = "You can't get there now";

    /// <summary>Real seconds after the aim in which the first warning of attackers would come, before any hint that can wait.</summary>
    private const float FirstWarningSeconds = 1;

    /// <summary>Seconds of the match at which a warning comes, and its words.</summary>
    private static readonly (double At, string Words)[] NightWarnings =
    [
        (SuddenDeath.StartSeconds - 60, "At nightfall fire comes to every village"),
        (SuddenDeath.StartSeconds, "The last night: houses burn until one side is left"),
        // A player who was busy elsewhere still wonders why his houses burn.
        (SuddenDeath.StartSeconds + 45, "The last night: houses burn until one side is left"),
    ];

    private int nightWarningsGiven;
    private bool hasToldOfRuins, hasToldOfArchers;

    private void BindRivals()
    {
        if (Commander.Get<SuddenDeath>() == null) return;
        BindBeckoning();
        Commander.SelectedEntityChanged += TellOfUse;
        Commander.SelectedEntityChanged += _ => tapHint!.Place = null;
    }

    /// <summary>
    /// Shows a player how to begin, after he has read what the match is about and while he does nothing else. The arrow stays until he
    /// selects something.
    /// </summary>
    private IEnumerator<Wait> PointAtFirstRuin()
    {
        yield return Wait.RealSeconds(AimSeconds + FirstWarningSeconds);
        if (tapHint.OrNull() is not { } arrow) yield break;
        while (arrow.Place is not null || Commander.SelectedEntity != null) yield return Wait.Frame;
        if (hasToldOfRuins || hasEnded || Village!.IsDefeated || Tower.FindNearestRuin(Village!).OrNull() is not { } ruin) yield break;
        hud.Tell("Rebuild this ruin: a tower earns you gold", AimSeconds);
        arrow.Place = ruin.Transform.Position;
    }

    private void WatchForTheLastNight()
    {
        if (nightWarningsGiven >= NightWarnings.Length || Commander.Get<SuddenDeath>() == null) return;
        if (Commander.Get<MatchDayNightRuntime>().OrNull() is not { } days
            || days.TimeOfDay.Read().ElapsedSeconds < NightWarnings[nightWarningsGiven].At) return;
        hud.Tell(NightWarnings[nightWarningsGiven++].Words, AimSeconds);
        Sound("waveSpawnSounds");
    }

    /// <summary>Tells the player what the selected place is good for.</summary>
    private void TellOfUse(EntitySelectionTarget? chosen)
    {
        if (Village.OrNull() is not { IsDefeated: false } ownVillage || chosen.OrNull()?.Get<WarriorDestination>().OrNull() is not { } place) return;
        if (IsForeignRuin(chosen)) hud.Answer(WhyNotRaise(chosen!));
        else if (IsForeignCamp(chosen)) hud.Answer(NoWay);
        else if (!hasToldOfRuins && place.Get<Tower>().OrNull() is { IsRuin: true })
        {
            hasToldOfRuins = true;
            hud.Answer("Send everyone it needs: a tower earns you gold");
        }
        else if (!hasToldOfArchers && place.Get<Tower>().OrNull() is { IsRuin: false } tower && tower.OwnerVillage == ownVillage)
        {
            hasToldOfArchers = true;
            hud.Answer("Post archers here to stop anyone who attacks");
        }
        else if (place.Get<Village>().OrNull() is { IsDefeated: false } && IsRivals(place))
            hud.Answer("Everyone who gets in burns a house and earns gold");
        else if (place.Get<EnemyCamp>().OrNull() is { IsCaptured: false })
            hud.Answer("Take it to earn gold and send people from here");
    }

    private bool IsForeignRuin(EntitySelectionTarget? chosen) =>
        chosen.OrNull()?.Get<Tower>().OrNull() is { IsRuin: true } ruin && ruin.OwnerVillage != null && ruin.OwnerVillage != Village;

    /// <summary>Returns why the player can't rebuild a ruin. Allies share a colour, but each of them rebuilds only his own ruins.</summary>
    private string WhyNotRaise(EntitySelectionTarget foreign) => IsRivals(foreign.Get<WarriorDestination>()!) ? ForeignRuin : AlliesRuin;

    /// <summary>Whether another village's people were the first in a camp that isn't captured yet.</summary>
    private bool IsForeignCamp(EntitySelectionTarget? chosen) =>
        chosen.OrNull()?.Get<EnemyCamp>().OrNull() is { IsCaptured: false } camp && camp.OwnerVillage != null && camp.OwnerVillage != Village;
}
