using System.Runtime.InteropServices;
using Application.Abilities;
using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Hud;

// Buffs to buy, those that run, and the abilities.
public sealed partial class UIController
{
    private readonly List<BuffSummary> running = [];
    private BuffOffer[] offers = [];
    private AbilityAim aim = null!;

    private void BindShop()
    {
        var buffs = Controller.LocalBuffSystem!.AvailableBuffs;
        offers = new BuffOffer[buffs.Count];
        ShowShop(Village!);
        for (var i = 0; i < buffs.Count; i++)
        {
            var buff = buffs[i];
            hud.Shop.Cards[i].Press.Clicked += () => Controller.ActivateBuff(buff);
        }
        aim = Add<AbilityAim>();
        aim.Controller = Controller;
        for (var i = 0; i < hud.Abilities.Count; i++)
        {
            var ability = AbilityCatalog.All[i];
            hud.Abilities[i].Press.Clicked += () => aim.Press(ability);
            hud.Abilities[i].Cancel.Clicked += aim.Cancel;
        }
    }

    private void ShowShop(Village own)
    {
        var (buffs, purse) = (own.BuffSystem!, own.ResourceManager!.CurrentResources);
        running.Clear();
        for (var i = 0; i < offers.Length; i++)
        {
            var buff = buffs.AvailableBuffs[i];
            var (cost, left) = (buffs.GetCurrentCost(buff), buffs.GetRemainingTime(buff));
            offers[i] = new(buff.Name, Numbers.Compact(cost), purse >= cost, left / buff.Duration);
            if (left > 0) running.Add(new(buff.Name, BuffWords.Of(buffs, buff), left, buff.Duration, buffs.GetBuffStackCount(buff.Name)));
        }
        hud.Shop.Present(offers);
        hud.Running.Present(CollectionsMarshal.AsSpan(running));
        if (aim == null) return;
        for (var i = 0; i < hud.Abilities.Count; i++) hud.Abilities[i].Present(aim.StateOf(AbilityCatalog.All[i]));
    }
}
