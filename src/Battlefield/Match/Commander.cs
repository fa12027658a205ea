using Application.Match;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match.Offline;
using Battlefield.Match.Waves;
using Battlefield.View;

namespace Battlefield.Match;

/// <summary>
/// Acts for the player at this machine: knows his village and what he has selected, and turns what he wants into commands. If no other
/// code runs a match, this creates one as soon as it is needed.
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

    /// <summary>The camera over the battle. Set by the scene.</summary>
    public CameraMove View { get; set; } = null!;

    /// <summary>The battle's waves. Set by the scene.</summary>
    public BattleWaves? BattleWaves { get; set; }

    /// <summary>Template for a shell of the artillery strike. Set by the scene.</summary>
    public Template? ArtilleryEffect { get; set; }

    /// <summary>Template for a thicket. Set by the scene.</summary>
    public Template? ThicketRegion { get; set; }

    /// <summary>The match that receives the player's commands; null until there is one.</summary>
    public MatchScope? Match { get; private set; }

    public bool HasMatchCommands => Match is not null;

    public bool CanPauseLocally => offlineMatch is not null;

    /// <summary>The match, if it is played alone; null in any other.</summary>
    public OfflineMatchRuntime? OfflineMatch => offlineMatch;

    /// <summary>Sets the village that the player leads. Once set, it can't be changed.</summary>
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

    /// <summary>Sends the player's commands to a shared match from now on. A match that was created here ends.</summary>
    public void BindMatch(MatchScope? shared)
    {
        if (shared is not null) EndOfflineMatch();
        Match = shared;
        if (shared is not null) LootOpener.Of(this).OrNull()?.InstallCommandBus(shared.Commands);
    }

    /// <summary>Whether there is a match that takes commands. Creates one if no other code runs it.</summary>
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
