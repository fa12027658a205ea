using Battlefield.Forces;
using Battlefield.Match;
using Engine.Networking;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>Tells guests to which village a warrior belongs and where he was sent, so that prices and garrisons are right there.</summary>
[OnlyOne]
public sealed class WarriorWire : NetworkBehaviour
{
    private readonly Synced<int> village;
    private readonly Synced<string> goal;
    private Warrior warrior = null!;
    private ArenaMatch match = null!;

    public WarriorWire()
    {
        village = Share(-1, (_, now) => warrior.ApplyReplicatedIdentity(warrior.WarriorType, match.VillageAt(now)));
        goal = Share("", (_, now) => warrior.ApplyReplicatedDestination(SceneEntityId.TryParse(now, out var id) ? match.Find(id) : null));
    }

    protected override void OnCreate() =>
        (warrior, match) = (Get<Warrior>()!, Owner.Scene.First<ArenaMatch>()!);

    protected override void OnServerStart() => Publish();

    protected override void OnLateUpdate()
    {
        if (IsServer) Publish();
    }

    private void Publish() => (village.Value, goal.Value) =
        (match.PlaceOf(warrior.OwnerVillage), warrior.Destination.OrNull()?.SceneId.ToString() ?? "");
}
