namespace Roguelike.Hud;

/// <summary>Pays for buildings, deeds and kinsmen.</summary>
internal sealed partial class HomePanel
{
    private void StepKinsmen(int change)
    {
        var save = MetaSave.Current;
        save.StepKinsmen(change);
        MetaSave.Persist();
        Log.Info($"[Roguelike] aul: kinsmen taken {save.Kinsmen} of {save.KinsmenMax}");
        Refresh();
    }

    private void Pay(string id)
    {
        // A click doesn't move the focus by itself, and Enter would then buy something else than the player has just bought.
        Focus.Selected = BuyButtonFor(id);
        if (showsDeeds ? !Unlock(id) : !Build(id)) return;
        JuiceKit.PlayChest();
        Refresh();
    }

    private bool Build(string id)
    {
        var save = MetaSave.Current;
        int tierBefore = MetaCatalog.TowerTier(save), stonesBefore = save.Stones;
        if (id.Length == 0 || !save.TryBuy(id)) return false;
        MetaSave.Persist();
        Log.Info($"[Roguelike] aul built: {id} level {save.Level(id)} for {stonesBefore - save.Stones} stone ({save.Stones} left)");
        if (village != null) village.Refresh(save);
        var tier = MetaCatalog.TowerTier(save);
        if (tier != tierBefore) Log.Info($"[Roguelike] aul: the family tower rises to tier {tier}");
        if (village != null) village.Celebrate((int)MetaCatalog.ById(id)!.Building);
        return true;
    }

    private bool Unlock(string id)
    {
        var save = MetaSave.Current;
        var valorBefore = save.Valor;
        if (!ValorGifts.TryUnlock(save, id)) return false;
        MetaSave.Persist();
        Log.Info($"[Roguelike] aul gift: {id} for {valorBefore - save.Valor} valor ({save.Valor} left)");
        if (village != null) village.Celebrate(0);
        return true;
    }
}
