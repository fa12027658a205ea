using System.Runtime.InteropServices;
using Application.Abilities;
using Application.Match;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// The buffs on sale, the active buffs, and the abilities.
public sealed partial class BattleInterface
{
    private const string TooLittleGold = "Not enough gold yet";

    /// <summary>
    /// Real seconds until a player who aims presses again, and game seconds from then until the first shell falls in the middle.
    /// </summary>
    private const float SecondPressSeconds = 1.5f, FirstShellSeconds = 2;

    /// <summary>The first active buff of each kind, with the text on its card.</summary>
    private readonly List<(BuffData Buff, string Effect)> activeKinds = [];

    private readonly List<BuffSummary> runningBuffs = [];

    /// <summary>Number of active buffs when <see cref="activeKinds"/> was collected.</summary>
    private int countedBuffs;

    private BuffOffer[] offers = [];
    private AbilityUiBindings abilities = null!;
    private MatchScope? boundMatch;
    private string howToAim = "";
    private bool hasToldOfRisingPrices;

    /// <summary>Game seconds from the first press of an ability until its first shell falls, which are more at a higher speed.</summary>
    private static float AimLeadSeconds => SecondPressSeconds * Clock.Scale + FirstShellSeconds;

    private void BindShop()
    {
        var buffs = Commander.LocalBuffSystem!;
        offers = new BuffOffer[buffs.AvailableBuffs.Count];
        ShowOffers(buffs, 0);
        for (var i = 0; i < offers.Length; i++)
        {
            var buff = buffs.AvailableBuffs[i];
            hud.Shop.Cards[i].Gain = BuffWords.Gain(buff);
            hud.Shop.Cards[i].Press.Clicked += () =>
            {
                if (MustWait()) return;
                hud.RemoveNotice(refusal);
                Commander.ActivateBuff(buff);
            };
            hud.Shop.Cards[i].Press.DisabledTapped += RefuseForGold;
        }
        buffs.OnBuffActivated += Begin;
        buffs.OnBuffExpired += End;
        CountKinds();
    }

    private void RefuseForGold()
    {
        Sound("hudRefuse");
        hud.Answer(refusal = TooLittleGold);
    }

    private void UnbindShop()
    {
        if (Commander.OrNull()?.LocalBuffSystem.OrNull() is not { } buffs) return;
        buffs.OnBuffActivated -= Begin;
        buffs.OnBuffExpired -= End;
    }

    private void BindAbilities()
    {
        abilities = Add<AbilityUiBindings>();
        abilities.Ground = Commander.View.Ground.HeightAt;
        Commander.IsAiming = () => abilities.IsTargeting;
        ConnectAbilities();
        for (var i = 0; i < hud.Abilities.Count; i++)
        {
            var ability = AbilityCatalog.All[i].Id;
            hud.Abilities[i].Press.Clicked += () =>
            {
                // The player may aim while the match waits.
                if (!abilities.StateOf(ability).Selected || !MustWait()) abilities.Press(ability);
            };
            hud.Abilities[i].Cancel.Clicked += abilities.Cancel;
        }
    }

    /// <summary>
    /// Connects the abilities with the current match. A guest may see his village before the host has sent everything, and then gets
    /// another match to give orders to.
    /// </summary>
    private void ConnectAbilities()
    {
        if (Commander.Match is not { } current || current == boundMatch) return;
        boundMatch = current;
        var surface = Commander.Add<PlayableSurface>();
        surface.ViewportCamera = Commander.View.Camera;
        abilities.Install(current.Commands, current.Queries, current.LifetimeToken, new SceneClock(Commander), surface);
    }

    private void Begin(BuffData buff)
    {
        CountKinds();
        Sound("favourGained");
    }

    private void End(BuffData buff)
    {
        CountKinds();
        Sound("favourEnds");
    }

    private void CountKinds()
    {
        var buffs = Commander.LocalBuffSystem!;
        countedBuffs = buffs.GetActiveBuffCount();
        activeKinds.Clear();
        foreach (var buff in buffs.GetActiveBuffs())
            if (!activeKinds.Exists(kind => kind.Buff.Name == buff.Name)) activeKinds.Add((buff, BuffWords.Effect(buff, buffs)));
    }

    private void ShowShop(Village ownVillage)
    {
        var buffs = ownVillage.VillageBuffs!;
        ConnectAbilities();
        ShowOffers(buffs, ownVillage.Purse!.CurrentResources);
        // A guest is only told when the first buff of a kind begins and when the last one ends.
        if (buffs.GetActiveBuffCount() != countedBuffs) CountKinds();
        runningBuffs.Clear();
        foreach (var (buff, effect) in activeKinds)
            runningBuffs.Add(new(buff.Name, effect, buffs.GetRemainingTime(buff), buff.Duration, buffs.GetBuffStackCount(buff.Name)));
        hud.Running.Present(CollectionsMarshal.AsSpan(runningBuffs));
        for (var i = 0; i < hud.Abilities.Count; i++) hud.Abilities[i].Present(abilities.StateOf(AbilityCatalog.All[i].Id));
        var instruction = !abilities.IsTargeting ? ""
            : abilities.StateOf(AbilityCatalog.Thicket.Id).Selected
                ? usesPad ? "Thorns slow foes. Aim with the stick, then A" : "Thorns slow foes. Choose a spot, then THICKET"
            : usesPad ? "Shells kill foes. Aim with the stick, then A" : "Shells kill foes. Choose a spot, then ARTILLERY";
        if (instruction == howToAim) return;
        hud.RemoveNotice(howToAim);
        howToAim = instruction;
        if (abilities.IsTargeting && !hud.IsAiming) LookAtRaiders();
        hud.IsAiming = abilities.IsTargeting;
        if (hud.IsAiming) hud.Answer(howToAim);
        help?.Refresh();
    }

    /// <summary>
    /// Shows the raiders nearest to the player's houses if he aims where nobody will be; if some are in the picture, it shows where most of
    /// them will be. If he looks at a besieged tower, it shows the raiders beside it. The view stays where it is while he watches his
    /// own attack.
    /// </summary>
    private void LookAtRaiders()
    {
        if (Village.OrNull() is not { } ownVillage || !abilities.TryAim(out var aim)) return;
        var foes = FoesOf(ownVillage).ToArray();
        if (foes.Length == 0) return;
        var (view, eye) = (Commander.View, Commander.View.Camera);
        var ray = eye.ViewportToRay(new(.5f));
        var middle = view.Ground.TryHit(ray.Origin, ray.Direction, out var seen) ? seen : aim;
        var nearest = foes.MinBy(foe => Vector3.DistanceSquared(PlaceToHit(foe), middle));
        // Few shells fall near the edge of the ring.
        var core = abilities.Radius / 2;
        if (Vector3.Distance(PlaceToHit(nearest), middle) >= core)
        {
            if (SeesOwnAttack(ownVillage)) return;
            var inPicture = foes.Where(foe => Sees(foe.At)).ToArray();
            var raiders = (inPicture.Length > 0 ? inPicture : foes).Where(static foe => foe.IsRaider).ToArray();
            if (raiders.Length == 0) return;
            Array.Sort(raiders, (one, other) => MetresToHome(one.At).CompareTo(MetresToHome(other.At)));
            view.AimAt(inPicture.Length == 0 ? raiders[0].Soon
                : raiders.MaxBy(foe => raiders.Count(other => Vector3.Distance(other.Soon, foe.Soon) < core)).Soon);
        }
        // Shells can't be aimed at a building, and would fall on any side of it.
        else if (Vector3.Distance(middle, aim) > 1) view.AimAt(nearest.Soon);

        float MetresToHome(Vector3 place) => Vector3.Distance(place, ownVillage.Transform.Position);

        // Raiders on their way will have left the middle of the picture when the shells fall.
        static Vector3 PlaceToHit((Vector3 At, Vector3 Soon, bool IsRaider) foe) => foe.IsRaider ? foe.Soon : foe.At;
    }

    private bool Sees(Vector3 place) => Commander.View.Camera.Sees(new(place, place));

    /// <summary>Whether people whom the player has sent against a rival are in the picture.</summary>
    private bool SeesOwnAttack(Village ownVillage) =>
        match != null && ownVillage.OwnedWarriors.Any(man => HasRivalsGoal(man) && man.IsAlive && Sees(man.Transform.Position));

    /// <summary>
    /// Returns where all who attack a village are now, and where they will be while the shells fall. In a match it also returns the
    /// rivals' other people in the picture, since the player may want to hit those.
    /// </summary>
    private IEnumerable<(Vector3 At, Vector3 Soon, bool IsRaider)> FoesOf(Village ownVillage)
    {
        var towers = Array.ConvertAll(Find.All<Tower>(), static tower => tower.Get<CombatTargetComponent>()!);
        return match == null
            ? Find.All<Enemy>().Where(static foe => !foe.IsDead)
                .Select(static foe => (foe.Transform.Position, foe.Get<Fighter>()!.Walker.PlaceIn(AimLeadSeconds), true))
            : match.Villages.Where(village => !IsAlly(village)).SelectMany(static village => village.OwnedWarriors)
                .Where(man => man != null && man.IsAlive && (IsRaider(man) || Sees(man.Transform.Position)))
                .Select(man => (man.Transform.Position, PlaceSoon(man, towers), IsRaider(man)));

        bool IsRaider(Warrior man) => man.Destination.OrNull()?.Owner == ownVillage.Owner;
    }

    /// <summary>Returns where a warrior will be while the shells fall: on his way, or at a tower that he storms.</summary>
    private static Vector3 PlaceSoon(Warrior man, CombatTargetComponent[] towers)
    {
        const float Step = .5f;
        var (lead, speed, mind) = (AimLeadSeconds, man.GetCurrentMovementSpeed(), man.Get<WarriorAI>()!);
        for (var seconds = 0f; seconds < lead; seconds += Step)
        {
            var at = PlaceIn(man, seconds);
            if (Array.Find(towers, tower => mind.WouldStorm(tower, at)).OrNull() is not { } tower) continue;
            var door = tower.ApproachPoint.Position;
            for (var metres = MathF.Min((lead - seconds) * speed, Ground.Distance(at, door));
                metres > 0 && tower.Objective!.DistanceFrom(at) > man.EffectiveAttackRange; metres--)
                at += MathF.Min(metres, 1) * Ground.Direction(at, door);
            return at;
        }
        return PlaceIn(man, lead);
    }

    private static Vector3 PlaceIn(Warrior man, float seconds)
    {
        var walker = man.Get<Fighter>()!.Walker;
        if (walker.IsOnGround) return walker.PlaceIn(seconds);
        // Warriors of other machines have no way here, but look where they go.
        var (at, farthest) = (man.Transform.Position, float.PositiveInfinity);
        if (man.Destination.OrNull() is { } goal) farthest = Ground.Distance(at, goal.Transform.Position);
        return at + MathF.Min(seconds * man.GetCurrentMovementSpeed(), farthest) * man.Transform.Forward;
    }

    private void ShowOffers(VillageBuffs buffs, long purse)
    {
        for (var i = 0; i < offers.Length; i++)
        {
            var buff = buffs.AvailableBuffs[i];
            var cost = buffs.GetCurrentCost(buff);
            offers[i] = new(buff.Name, cost, purse >= cost, buffs.GetRemainingTime(buff) / buff.Duration);
            if (hasToldOfRisingPrices || cost <= buff.BaseCost) continue;
            hasToldOfRisingPrices = true;
            hud.Report("Each time you buy a boost, its price rises");
        }
        hud.Shop.Present(offers);
    }
}
