using Application.Match;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match.Offline;
using Battlefield.Match.Waves;
using Battlefield.View;

namespace Battlefield.Match;

/// <summary>
/// The player's hand on a match: it knows his village and what he selected, and turns what he wants into commands. A match
/// that nobody else runs is put together on the first need.
/// </summary>
[OnlyOne]
public sealed partial class Commander : Component, ILocalPlayer
{
    private Village? village;
    private bool hasExplicitVillageBinding;
    private OfflineMatchRuntime? offlineMatch;

    public event Action<Village?>? LocalVillageChanged;

    public Village? LocalVillage => village.OrNull();

    public VillageBuffs? LocalBuffSystem => LocalVillage.OrNull()?.VillageBuffs;

    /// <summary>The eye over the battle; scenes set it.</summary>
    public CameraMove View { get; set; } = null!;

    /// <summary>The battle's waves; scenes set it.</summary>
    public BattleWaves? BattleWaves { get; set; }

    /// <summary>What a shell of the artillery strike is made from; scenes set it.</summary>
    public Template? ArtilleryEffect { get; set; }

    /// <summary>What a thicket is made from; scenes set it.</summary>
    public Template? ThicketRegion { get; set; }

    /// <summary>The match to which his orders go; null as long as there is none.</summary>
    public MatchScope? Match { get; private set; }

    public bool HasMatchCommands => Match is not null;

    public bool CanPauseLocally => offlineMatch is not null;

    /// <summary>The doors of a match that is played alone; null in any other.</summary>
    public OfflineMatchRuntime? OfflineMatch => offlineMatch;

    /// <summary>Says whose hand this is. Once said, it stays.</summary>
    public void BindVillage(Village? mine)
    {
        if (mine == null)
        {
            Log.Error("Cannot bind TowerDefenseController to a null village.");
            return;
        }
        if (hasExplicitVillageBinding && village != mine)
        {
            var bound = village != null ? village.Name : "";
            Log.Error($"TowerDefenseController is already bound to {bound}; refusing to rebind to {mine.Name}.");
            return;
        }
        var changed = village != mine;
        (village, hasExplicitVillageBinding) = (mine, true);
        if (!changed) return;
        LocalVillageChanged?.Invoke(mine);
        FocusOnLocalVillage();
    }

    /// <summary>Sends his orders to a match with others from now on; one that was put together here ends.</summary>
    public void BindMatch(MatchScope? shared)
    {
        if (shared is not null) EndOfflineMatch();
        Match = shared;
        if (shared is not null) LootOpener.Of(this).OrNull()?.InstallCommandBus(shared.Commands);
    }

    /// <summary>Whether commands have a place to go; puts the match together when nobody else runs it.</summary>
    public bool EnsureMatchCommands()
    {
        if (Match is not null) return true;
        try
        {
            offlineMatch = OfflineMatchComposition.Create(this);
            Match = offlineMatch.Scope;
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            return false;
        }
    }

    /// <summary>Leads the view home.</summary>
    public void FocusOnLocalVillage()
    {
        if (LocalVillage.OrNull() is { } home && View != null && View.IsActiveAndEnabled) View.Show(home.Transform.Position);
    }

    protected override void OnEnable() => View.PointerInput.Clicked += Click;

    protected override void OnStart() => FocusOnLocalVillage();

    protected override void OnDisable() => View.PointerInput.Clicked -= Click;

    protected override void OnDestroy() => EndOfflineMatch();

    private void EndOfflineMatch()
    {
        if (offlineMatch is not { } ending) return;
        (offlineMatch, Match) = (null, null);
        ending.Dispose();
    }
}
