using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Engine;

namespace Battlefield.Tests;

/// <summary>Somebody whose village it is, without any match behind him.</summary>
internal sealed class LocalPlayer : Component, ILocalPlayer
{
    public Village? LocalVillage { get; set; }

    public VillageBuffs? LocalBuffSystem => LocalVillage.OrNull()?.VillageBuffs;

    public bool EnsureMatchCommands() => false;
}
