using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Engine;

namespace Battlefield.Tests;

/// <summary>A player who owns a village, without any match around it.</summary>
internal sealed class LocalPlayer : Component, ILocalPlayer
{
    public Village? LocalVillage { get; set; }

    public VillageBuffs? LocalBuffSystem => LocalVillage.OrNull()?.VillageBuffs;

    public bool EnsureMatchCommands() => false;
}
