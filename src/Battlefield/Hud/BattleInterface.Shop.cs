using System.Runtime.InteropServices;
using Application.Abilities;
using Application.Match;
using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Hud;

// The buffs on sale, the active buffs, and the abilities.
public sealed partial class BattleInterface
{
    /// <summary>The first active buff of each kind, with the text on its card.</summary>
    private readonly List<(BuffData Buff, string Effect)> activeKinds = [];

    private readonly List<BuffSummary> runningBuffs = [];

    /// <summary>Number of active buffs when <see cref="activeKinds"/> was collected.</summary>
    private int countedBuffs;

    private BuffOffer[] offers = [];
    private AbilityUiBindings abilities = null!;
    private MatchScope? boundMatch;

    private void BindShop()
    {
        var buffs = Commander.LocalBuffSystem!;
        offers = new BuffOffer[buffs.AvailableBuffs.Count];
        ShowOffers(buffs, 0);
        for (var i = 0; i < offers.Length; i++)
        {
            var buff = buffs.AvailableBuffs[i];
            hud.Shop.Cards[i].Press.Clicked += () =>
            {
                if (MustWait()) return;
                hud.RemoveAnswer();
                Commander.ActivateBuff(buff);
            };
            hud.Shop.Cards[i].Press.DisabledTapped += static () => Sound("hudRefuse");
        }
        buffs.OnBuffActivated += Begin;
        buffs.OnBuffExpired += End;
        CountKinds();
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
        ConnectAbilities();
        for (var i = 0; i < AbilityCatalog.All.Count; i++)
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
        if (buffs.GetActiveBuffCount() != countedBuffs)
        {
            Sound(buffs.GetActiveBuffCount() > countedBuffs ? "favourGained" : "favourEnds");
            CountKinds();
        }
        runningBuffs.Clear();
        foreach (var (buff, effect) in activeKinds)
            runningBuffs.Add(new(buff.Name, effect, buffs.GetRemainingTime(buff), buff.Duration, buffs.GetBuffStackCount(buff.Name)));
        hud.Running.Present(CollectionsMarshal.AsSpan(runningBuffs));
        for (var i = 0; i < AbilityCatalog.All.Count; i++) hud.Abilities[i].Present(abilities.StateOf(AbilityCatalog.All[i].Id));
        if (hud.IsAiming == abilities.IsTargeting) return;
        hud.IsAiming = abilities.IsTargeting;
        help?.Refresh();
    }

    private void ShowOffers(VillageBuffs buffs, long purse)
    {
        for (var i = 0; i < offers.Length; i++)
        {
            var buff = buffs.AvailableBuffs[i];
            var cost = buffs.GetCurrentCost(buff);
            offers[i] = new(buff.Name, cost, purse >= cost, buffs.GetRemainingTime(buff) / buff.Duration);
        }
        hud.Shop.Present(offers);
    }
}
