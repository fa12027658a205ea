using Application.Match.Remote;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>Players who have connected but not shown their pass yet. Their time is limited, since others may wait for the place.</summary>
internal sealed class PendingConnections(MatchAdmission admission)
{
    /// <summary>Seconds within which a player has to show his pass.</summary>
    private const double PassTimeout = 15;

    private readonly Queue<(Connection Who, double Until)> waiting = [];

    /// <summary>Asks a new connection for its pass.</summary>
    public void Ask(Connection who)
    {
        waiting.Enqueue((who, Clock.RealNow + PassTimeout));
        who.Send(new WhoMessage());
    }

    /// <summary>Disconnects players who haven't answered in time. Must be called every frame.</summary>
    public void Update()
    {
        while (waiting.TryPeek(out var first) && Clock.RealNow > first.Until)
        {
            waiting.Dequeue();
            if (!admission.TryGet(first.Who.Id, out _)) first.Who.Disconnect();
        }
    }
}
