using System.Runtime.InteropServices;
using Application.Abilities;
using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Hud;

// Buffs to buy, those that run, and the abilities.
public sealed partial class BattleInterface
{
    /// <summary>Game seconds until somebody who aims has pressed again and the first shells fall.</summary>
    private const float Lead = 2.5f;

    /// <summary>The first of each kind that runs, with what its card says of it.</summary>
    private readonly List<(BuffData Buff, string Effect)> kinds = [];

    private readonly List<BuffSummary> running = [];
    private BuffOffer[] offers = [];
    private AbilityUiBindings abilities = null!;
    private string howToAim = "";

    private void BindShop()
    {
        var buffs = Controller.LocalBuffSystem!;
        offers = new BuffOffer[buffs.AvailableBuffs.Count];
        ShowOffers(buffs, 0);
        for (var i = 0; i < offers.Length; i++)
        {
            var buff = buffs.AvailableBuffs[i];
            hud.Shop.Cards[i].Press.Clicked += () => Controller.ActivateBuff(buff);
        }
        buffs.OnBuffActivated += Begin;
        buffs.OnBuffExpired += End;
        CountKinds();
    }

    private void UnbindShop()
    {
        if (Controller.OrNull()?.LocalBuffSystem.OrNull() is not { } buffs) return;
        buffs.OnBuffActivated -= Begin;
        buffs.OnBuffExpired -= End;
    }

    private void BindAbilities()
    {
        abilities = Add<AbilityUiBindings>();
        abilities.Ground = Controller.View.Ground.HeightAt;
        Controller.IsAiming = () => abilities.IsTargeting;
        if (Controller.Match is { } match)
        {
            var surface = Controller.Add<PlayableSurface>();
            surface.ViewportCamera = Controller.View.Camera;
            abilities.Install(match.Commands, match.Queries, match.LifetimeToken, new SceneClock(Controller), surface);
        }
        for (var i = 0; i < hud.Abilities.Count; i++)
        {
            var ability = AbilityCatalog.All[i].Id;
            hud.Abilities[i].Press.Clicked += () => abilities.Press(ability);
            hud.Abilities[i].Cancel.Clicked += abilities.Cancel;
        }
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
        var buffs = Controller.LocalBuffSystem!;
        kinds.Clear();
        foreach (var buff in buffs.GetActiveBuffs())
            if (!kinds.Exists(kind => kind.Buff.Name == buff.Name)) kinds.Add((buff, BuffWords.Effect(buff, buffs)));
    }

    private void ShowShop(Village own)
    {
        var buffs = own.VillageBuffs!;
        ShowOffers(buffs, own.Purse!.CurrentResources);
        running.Clear();
        foreach (var (buff, effect) in kinds)
            running.Add(new(buff.Name, effect, buffs.GetRemainingTime(buff), buff.Duration, buffs.GetBuffStackCount(buff.Name)));
        hud.Running.Present(CollectionsMarshal.AsSpan(running));
        for (var i = 0; i < hud.Abilities.Count; i++) hud.Abilities[i].Present(abilities.StateOf(AbilityCatalog.All[i].Id));
        if (hud.IsAiming == abilities.IsTargeting) return;
        hud.IsAiming = abilities.IsTargeting;
        if (hud.IsAiming)
        {
            LookAtRaiders();
            howToAim = abilities.StateOf(AbilityCatalog.Thicket.Id).Selected
                ? "Thorns slow foes. Tap a place, then press again"
                : "Shells hit people. Tap a place, then press again";
            hud.Tell(howToAim);
        }
        else hud.TakeBack(howToAim);
        help?.Refresh();
    }

    /// <summary>Whoever aims at nobody is shown whom he could strike: the raiders nearest to his houses.</summary>
    private void LookAtRaiders()
    {
        if (match != null || Village.OrNull() is not { } own || !abilities.TryAim(out var aim)) return;
        var foes = Find.All<Enemy>().Where(static foe => !foe.IsDead).ToArray();
        if (foes.Length == 0 || foes.Any(foe => Vector3.Distance(foe.Transform.Position, aim) < abilities.Radius)) return;
        var first = foes.MinBy(foe => Vector3.DistanceSquared(foe.Transform.Position, own.Transform.Position))!;
        Controller.View.Show(first.Transform.Position + Lead * first.Get<Fighter>()!.Walker.Velocity);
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
