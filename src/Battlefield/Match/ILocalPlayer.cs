using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Match;

/// <summary>The player at this machine. Lasting rewards of a battle are his only if his own village earned them.</summary>
public interface ILocalPlayer
{
    Village? LocalVillage { get; }

    VillageBuffs? LocalBuffSystem { get; }

    /// <summary>Whether there is a match that takes his commands. If no match runs yet, one is created.</summary>
    bool EnsureMatchCommands();
}
