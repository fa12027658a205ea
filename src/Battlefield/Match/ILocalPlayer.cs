using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Match;

/// <summary>The player at this machine. What battles earn lastingly is his only when his own village earned it.</summary>
public interface ILocalPlayer
{
    Village? LocalVillage { get; }

    VillageBuffs? LocalBuffSystem { get; }

    /// <summary>Whether his commands have a place to go; a match that nobody runs yet is put together for that.</summary>
    bool EnsureMatchCommands();
}
