using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Engine.Networking;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Battlefield.Net;

/// <summary>The orders that a guest can give, and how each of them travels.</summary>
internal static class Orders
{
    private const int LongestName = 200, MostAtOnce = 100;

    private enum Kind : byte
    {
        Select, Recruit, Recall, Buff, Ability,
    }

    public static bool CanTravel(ICommand order) =>
        order is SelectDeploymentDestinationCommand or SpawnWarriorsCommand or RecallWarriorsCommand or ActivateBuffCommand or ActivateAbilityCommand;

    public static void Write(WireWriter to, ICommand order)
    {
        switch (order)
        {
            case SelectDeploymentDestinationCommand select:
                to.Byte((byte)Kind.Select);
                to.Text($"{select.DestinationId}");
                break;
            case SpawnWarriorsCommand recruit:
                to.Byte((byte)Kind.Recruit);
                to.Text($"{recruit.UnitId}");
                to.Signed(recruit.Count);
                to.Text($"{recruit.DestinationId}");
                break;
            case RecallWarriorsCommand:
                to.Byte((byte)Kind.Recall);
                break;
            case ActivateBuffCommand buff:
                to.Byte((byte)Kind.Buff);
                to.Text($"{buff.BuffId}");
                break;
            case ActivateAbilityCommand ability:
                to.Byte((byte)Kind.Ability);
                to.Text($"{ability.AbilityId}");
                to.Vector(ability.Target.ToVector());
                break;
            default:
                throw new ArgumentException($"A {order.GetType().Name} can't travel.", nameof(order));
        }
    }

    public static ICommand Read(WireReader from) => from.OneOf<Kind>() switch
    {
        Kind.Select => new SelectDeploymentDestinationCommand(Place(from)),
        Kind.Recruit => new SpawnWarriorsCommand(Name(from), from.Int(1, MostAtOnce), Place(from)),
        Kind.Recall => new RecallWarriorsCommand(),
        Kind.Buff => new ActivateBuffCommand(Name(from)),
        _ => new ActivateAbilityCommand(Name(from), from.Vector().ToTarget()),
    };

    private static CatalogId Name(WireReader from) =>
        CatalogId.TryParse(from.Text(LongestName), out var name) ? name : throw new WireException("that names nothing");

    /// <summary>Recruits may go where the last ones went; then no place is named.</summary>
    private static SceneEntityId Place(WireReader from) =>
        from.Text(LongestName) is var text && text.Length == 0 ? default
        : SceneEntityId.TryParse(text, out var place) ? place : throw new WireException("that names no place");
}
