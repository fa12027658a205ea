using Application.Abilities;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// Hints and warnings for matches between villages.
public sealed partial class BattleInterface
{
    private const string ForeignRuin = "Only that color can rebuild this. Then you can storm it";
    private const string AlliesRuin = "Only your ally can rebuild this";
    private const string NoWay = "You can't get there now";

    /// <summary>Real seconds after the aim in which the first warning of attackers would come, before any hint that can wait.</summary>
    private const float FirstWarningSeconds = 1;

    /// <summary>Game seconds for which the player's own strike can still be seen.</summary>
    private const int OwnStrikeSeconds = 10;

    /// <summary>Number of swordsmen who can storm a gate tower with few guards.</summary>
    private const int FirstArmy = 8;

    /// <summary>Seconds from the start of the last night to a warning, and its words.</summary>
    private static readonly (double At, string Words)[] NightWarnings =
    [
        // Players plan for it from the beginning.
        (45 - SuddenDeath.StartSeconds, "When the clock runs out, most houses win"),
        (-90, "At nightfall fire comes to every village"),
        // There is still time for an attack on a few houses. A click may replace the notice.
        (-75, "Most houses win the last night. If equal, most gold"),
        (-40, "Most houses win the last night. If equal, most gold"),
        (0, "The last night: houses burn until one side is left"),
        // A player who was busy elsewhere still wonders why his houses burn.
        (45, "The last night: houses burn until one side is left"),
    ];

    private int nightWarningsGiven;
    private bool hasToldOfRuins, hasToldOfArchers, hasToldOfHeight, hasToldOfGates, hasToldOfStorming, hasToldOfSwords;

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
        hud.Report("Rebuild this ruin: a tower earns you gold", AimSeconds);
        arrow.Place = ruin.Transform.Position;
    }

    /// <summary>Tells a player who has raised a tower, and only gathers gold since then, that he can attack.</summary>
    private IEnumerator<Wait> UrgeToAttack()
    {
        do
        {
            yield return Wait.RealSeconds(1);
            // The player has found out by himself.
            if (hasEnded || Village!.IsDefeated || Village.OwnedWarriors.Any(HasRivalsGoal)) yield break;
        }
        while (match!.Tally.Deeds[match.PlaceOf(Village)].Towers < 1 || AffordableWarriors < FirstArmy);
        hud.Report("You have the gold to attack. Choose a rival's village", AimSeconds);
        if (tapHint.OrNull() is { Place: null } arrow) arrow.Place = match.FirstRivalOf(Village!).OrNull()?.Transform.Position;
    }

    /// <summary>
    /// Tells the player each time that a rival's shells fall on his attackers. Whoever comes next is safe from them, so he can send a few
    /// people first and many after them.
    /// </summary>
    private IEnumerator<Wait> WatchForSpentShells()
    {
        ArtilleryStrikeEffectComponent? known = null;
        while (!hasEnded && !Village!.IsDefeated)
        {
            yield return Wait.RealSeconds(.5f);
            var strike = Find.All<ArtilleryStrikeEffectComponent>().FirstOrDefault(IsOnOwnAttackers);
            if (strike == null || strike == known) continue;
            known = strike;
            // The player's own shells also fall where his people fight.
            if (abilities.StateOf(AbilityCatalog.Artillery.Id).Seconds < AbilityCatalog.Artillery.CooldownSeconds - OwnStrikeSeconds)
                hud.Report("Their shells are spent for a minute. Attack now");
        }

        bool IsOnOwnAttackers(ArtilleryStrikeEffectComponent strike) => Village!.OwnedWarriors.Any(man =>
            HasRivalsGoal(man)
            && Ground.Distance(man.Transform.Position, strike.Transform.Position) < 2 * AbilityCatalog.Artillery.TargetingRadius);
    }

    private bool HasRivalsGoal(Warrior man) => man != null && man.Destination.OrNull() is { } goal && IsRivals(goal);

    /// <summary>Tells the player at the first attack on his houses what helps, unless he has found out.</summary>
    private void PointAtGuard()
    {
        if (hasToldOfArchers || tapHint.OrNull() is not { } arrow || Tower.FindNearestOwn(Village!).OrNull() is not { } guard) return;
        hasToldOfArchers = true;
        hud.Report("Send archers to your gate tower to stop them", AimSeconds);
        arrow.Place = guard.Transform.Position;
    }

    /// <summary>
    /// Tells the player, once, what stopped his people and how more of them get past it. Called when all whom he sent into a village have
    /// fallen.
    /// </summary>
    private void TellOfGate(Village village)
    {
        if (hasToldOfGates || village.IsDefeated || Tower.FindNearestOwn(village) == null) return;
        hasToldOfGates = true;
        hud.Report("Their gate tower stopped them. Send more at once", AimSeconds);
    }

    /// <summary>Seconds since the last night began, below 0 before it; null in a battle without one.</summary>
    private double? LastNightSeconds =>
        Commander.Get<SuddenDeath>() != null && Commander.Get<MatchDayNightRuntime>().OrNull() is { } days
            ? days.TimeOfDay.Read().ElapsedSeconds - SuddenDeath.StartSeconds
            : null;

    private void WatchForTheLastNight()
    {
        if (nightWarningsGiven >= NightWarnings.Length || !(LastNightSeconds >= NightWarnings[nightWarningsGiven].At)) return;
        hud.Tell(NightWarnings[nightWarningsGiven++].Words, AimSeconds);
        Sound("waveSpawnSounds");
    }

    /// <summary>Tells the player what the selected place is good for.</summary>
    private void TellOfUse(EntitySelectionTarget? chosen)
    {
        // A hint that came too late to be read at one camp is given again at the next.
        if (hud.RemoveNotice(StormTogether)) hasToldOfStorming = false;
        if (Village.OrNull() is not { IsDefeated: false } ownVillage || chosen.OrNull()?.Get<WarriorDestination>().OrNull() is not { } place) return;
        if (IsForeignRuin(chosen)) ShowPlaceNotice(WhyNotRaise(chosen!));
        else if (IsForeignCamp(chosen)) ShowPlaceNotice(NoWay);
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
        else if (!hasToldOfHeight && place.Get<Tower>().OrNull() is { IsRuin: false } low && low.OwnerVillage == ownVillage
            && !low.Level.IsMaxLevel && low.Get<TowerWarriorAcceptor>()!.BuildersForRepair == 0)
        {
            hasToldOfHeight = true;
            ShowPlaceNotice("Higher towers last longer. New ones earn more gold");
        }
        else if (IsAlliesTower(place)) ShowPlaceNotice("They'll stand guard at your ally's tower");
        else if (ownVillage.IsWarriorSpawnPoint(place)) ShowPlaceNotice(WhereRecruitsMarch(ownVillage));
        else if (place.Get<Village>().OrNull() is { IsDefeated: false } && IsRivals(place))
            ShowPlaceNotice("Everyone who gets in burns a house and earns gold");
        else if (place.Get<EnemyCamp>().OrNull() is { IsCaptured: false } camp)
        {
            ShowPlaceNotice("Take it to earn gold and send people from here");
            if (camp.IsAlarmed || hasToldOfStorming) return;
            hasToldOfStorming = true;
            hud.Report(StormTogether);
        }
    }

    /// <summary>Says on whom recruits march from their own village. With several rivals, that may be another one than the attacker.</summary>
    private string WhereRecruitsMarch(Village ownVillage) => NameOfRival(match!.FirstRivalOf(ownVillage)) is { } rival
        ? $"From here they march on {rival}"
        : "From here they march out to meet your rival";

    private bool IsForeignRuin(EntitySelectionTarget? chosen) =>
        chosen.OrNull()?.Get<Tower>().OrNull() is { IsRuin: true } ruin && ruin.OwnerVillage != null && ruin.OwnerVillage != Village;

    /// <summary>Whether a place is an ally's tower. It looks like the player's own, but his people aren't let in.</summary>
    private bool IsAlliesTower(WarriorDestination place) =>
        place.Get<Tower>().OrNull()?.OwnerVillage.OrNull() is { } owner && owner != Village && IsAlly(owner);

    /// <summary>Returns why the player can't rebuild a ruin. Allies share a colour, but each of them rebuilds only his own ruins.</summary>
    private string WhyNotRaise(EntitySelectionTarget foreign) => IsRivals(foreign.Get<WarriorDestination>()!) ? ForeignRuin : AlliesRuin;

    /// <summary>Whether another village's people were the first in a camp that isn't captured yet.</summary>
    private bool IsForeignCamp(EntitySelectionTarget? chosen) =>
        chosen.OrNull()?.Get<EnemyCamp>().OrNull() is { IsCaptured: false } camp && camp.OwnerVillage != null && camp.OwnerVillage != Village;
}
