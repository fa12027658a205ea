using Application.Match.Remote;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>Whoever has come and has yet to show his pass. Others may wait for his place.</summary>
internal sealed class Newcomers(MatchDoor door)
{
    /// <summary>Seconds for somebody to show his pass.</summary>
    private const double Patience = 15;

    private readonly Queue<(Connection Who, double Until)> waiting = [];

    /// <summary>Asks somebody for his pass.</summary>
    public void Ask(Connection who)
    {
        waiting.Enqueue((who, Clock.RealNow + Patience));
        who.Send(new WhoMessage());
    }

    /// <summary>Sends away whoever has kept silent. To be called in each frame.</summary>
    public void Update()
    {
        while (waiting.TryPeek(out var first) && Clock.RealNow > first.Until)
        {
            waiting.Dequeue();
            if (!door.TryGet(first.Who.Id, out _)) first.Who.Disconnect();
        }
    }
}
