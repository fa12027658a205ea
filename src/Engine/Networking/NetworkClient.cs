namespace Engine.Networking;

/// <summary>Shows the world that a server simulates. On a host it has nothing to do, since the world itself is there.</summary>
public sealed class NetworkClient
{
    private const int MostObjects = 1000;

    /// <summary>Seconds that objects are shown behind the news, which come unevenly.</summary>
    private const double DisplayDelay = 1 / 30.0;

    /// <summary>Seconds by which a measured time must be off to replace the estimate at once instead of correcting it little by little.</summary>
    private const double Jump = .25;

    private readonly NetworkManager session;
    private readonly ServerLink? link;
    private readonly Dictionary<uint, NetworkIdentity> objects = [];
    /// <summary>Seconds that the server's clock is ahead of this machine's; NaN before the first measurement.</summary>
    private double clockOffset = double.NaN;

    /// <summary>
    /// Seconds from this machine's clock to the server's time in a <see cref="MoveMessage"/> that arrives now, so the time on the way is
    /// taken off; NaN before the first one.
    /// </summary>
    private double newsOffset = double.NaN;

    /// <summary>When the last <see cref="MoveMessage"/> arrived, on this machine's clock.</summary>
    private double newsMeasuredAt;

    internal NetworkClient(NetworkManager session)
    {
        this.session = session;
        if (session.Server is not null) return;
        link = new(Handlers);
        link.Ended += why =>
        {
            if (why != Refusal.None) session.Refusal = why;
            session.LostServer = !link.HasFarewell;
            session.HandleServerLoss(this);
        };
        Handlers.Register<SpawnMessage>((_, shown) => Appear(shown));
        Handlers.Register<DespawnMessage>((_, gone) => Vanish(gone.Id));
        Handlers.Register<StateMessage>((_, news) => Find(news.Id)?.ReadChanges(new(news.Changes)));
        Handlers.Register<CallMessage>((_, asked) => Find(asked.Id)?.Take(asked, CallWay.ToAll));
        Handlers.Register<MoveMessage>((_, moved) =>
        {
            MeasureNews(moved.At);
            Find(moved.Id)?.Get<NetworkTransform>()?.Follow(moved);
        });
        Handlers.Register<TimeMessage>((server, beat) => SetClock(beat.Now + server.RoundTrip / 2 - Clock.RealNow));
    }

    public Handlers Handlers { get; } = new();

    /// <summary>The link to a remote server, once it has answered.</summary>
    public Connection? Connection => link?.Connection;

    /// <summary>The time on the server's clock from which places usually arrive now; NaN before the first one.</summary>
    public double Heard => Clock.RealNow + newsOffset;

    /// <summary>Seconds that the server's clock is ahead of this machine's.</summary>
    internal double ClockOffset => double.IsNaN(clockOffset) ? 0 : clockOffset;

    /// <summary>The time on the server's clock at which this machine shows moving objects.</summary>
    internal double Shown => Heard - DisplayDelay;

    /// <summary>Returns the replica with that number; null when there is none.</summary>
    public NetworkIdentity? Find(uint id) => objects.GetValueOrDefault(id);

    internal bool Start() => link?.Start(session.Address, session.Port, session.Key) ?? true;

    internal void Poll() => link?.Poll();

    internal void Forget(NetworkIdentity identity) => objects.Remove(identity.NetId);

    internal void Stop()
    {
        link?.Stop();
        foreach (var identity in objects.Values) Release(identity);
        objects.Clear();
    }

    private void Appear(SpawnMessage shown)
    {
        if (!session.Templates.TryGetValue(shown.Template, out var template)) throw new WireException($"there is no template {shown.Template}");
        if (objects.ContainsKey(shown.Id)) throw new WireException($"object {shown.Id} is there already");
        if (objects.Count >= MostObjects) throw new WireException($"there are more than {objects.Count} objects");
        var shared = template.Body is { } body
            ? Make(body, template, shown)
            : session.FindPreplaced(shown.Name).OrNull() ?? throw new WireException($"this scene has no object \"{shown.Name}\"");
        if (template.Body is null) template.PrepareForSession(shared);
        var identity = shared.Add<NetworkIdentity>();
        objects[shown.Id] = identity;
        identity.BeginOnClient(session, shown.Id, shown.Yours, template.Body is null ? shown.Name : null, shown.State);
        identity.CallClientStart();
    }

    private SceneObject Make(Template body, NetworkTemplate template, SpawnMessage shown)
    {
        var made = body.Make(session.Owner.Scene);
        template.PrepareForSession(made);
        made.Name = shown.Name;
        made.Transform.Place(shown.Position, shown.Rotation);
        made.Transform.LocalScale = new(shown.Scale);
        made.SetActive(true);
        return made;
    }

    private void Vanish(uint id)
    {
        if (objects.Remove(id, out var identity) && identity != null) Release(identity);
    }

    /// <summary>Removes an object that the session has brought. One that stood here before stays.</summary>
    private static void Release(NetworkIdentity identity)
    {
        var stays = identity.PreplacedName is not null;
        identity.End();
        if (!stays) identity.Owner.Destroy();
    }

    /// <summary>Measures how old news usually are when they arrive.</summary>
    private void MeasureNews(double at)
    {
        // Seconds in which the estimate comes up to the measurements.
        const double SettlingSeconds = .5;
        var (measured, since) = (at - Clock.RealNow, Clock.RealNow - newsMeasuredAt);
        newsMeasuredAt = Clock.RealNow;
        newsOffset = double.IsNaN(newsOffset) || Math.Abs(measured - newsOffset) > Jump
            ? measured
            : newsOffset + (measured - newsOffset) * Math.Min(1, since / SettlingSeconds);
    }

    // Single measurements are early or late, so each moves the estimate by only a tenth of the difference.
    private void SetClock(double measured) =>
        clockOffset = double.IsNaN(clockOffset) || Math.Abs(measured - clockOffset) > Jump
            ? measured
            : clockOffset + (measured - clockOffset) * .1;
}
