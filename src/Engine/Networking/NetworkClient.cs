namespace Engine.Networking;

/// <summary>Shows the world that a server simulates. On a host it has nothing to do, since the world itself is there.</summary>
public sealed class NetworkClient
{
    private const int MostObjects = 1000;

    /// <summary>Seconds that objects are shown behind the news, which come unevenly.</summary>
    private const double DisplayDelay = 1 / 30.0;

    /// <summary>Seconds by which a measured time must be off to replace the estimate at once instead of correcting it little by little.</summary>
    private const double Jump = .25;

    /// <summary>Seconds by which <see cref="RoundTrip"/> can rise in a second.</summary>
    private const float RiseASecond = .02f;

    private readonly NetworkManager session;
    private readonly ServerLink? link;
    private readonly Dictionary<uint, NetworkIdentity> objects = [];

    /// <summary>The last measurement of <see cref="ClockOffset"/>, and how many there have been.</summary>
    private double measuredOffset = double.NegativeInfinity;
    private int clockMeasurements;

    /// <summary>
    /// Seconds from this machine's clock to the server's time in a <see cref="MoveMessage"/> that arrives now, so the time on the way is
    /// taken off; NaN before the first one.
    /// </summary>
    private double newsOffset = double.NaN;

    /// <summary>When the last <see cref="MoveMessage"/> arrived, on this machine's clock.</summary>
    private double newsMeasuredAt;

    /// <summary>When the last silence ended, and until when messages may come that it held up, on this machine's clock.</summary>
    private double silentAt, heldUpUntil;

    internal NetworkClient(NetworkManager session)
    {
        this.session = session;
        if (session.Server is not null) return;
        link = new(Handlers);
        link.Ended += why =>
        {
            if (why != Refusal.None) (session.Refusal, session.ServerKey) = (why, link.ServerKey);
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
        Handlers.Register<TimeMessage>((_, beat) => SetClock(beat.Now + RoundTrip / 2 - Clock.RealNow));
    }

    public Handlers Handlers { get; } = new();

    /// <summary>The link to a remote server, once it has answered.</summary>
    public Connection? Connection => link?.Connection;

    /// <summary>
    /// Seconds to the server and back. The transport takes a lost answer for a late one, so a rise is followed only slowly.
    /// </summary>
    public float RoundTrip { get; private set; }

    /// <summary>The time on the server's clock from which places usually arrive now; NaN before the first one.</summary>
    public double Heard => Clock.RealNow + newsOffset;

    /// <summary>Seconds that the server's clock is ahead of this machine's.</summary>
    internal double ClockOffset { get; private set; }

    /// <summary>The time on the server's clock at which this machine shows moving objects.</summary>
    internal double Shown => Heard - DisplayDelay;

    /// <summary>Returns the replica with that number; null when there is none.</summary>
    public NetworkIdentity? Find(uint id) => objects.GetValueOrDefault(id);

    internal bool Start() => link?.Start(session.Address, session.Port, session.Key) ?? true;

    internal void Poll()
    {
        link?.Poll();
        var measured = Connection?.RoundTrip ?? 0;
        RoundTrip = RoundTrip > 0 ? MathF.Min(measured, RoundTrip + RiseASecond * Clock.RealDelta) : measured;
    }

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
        // Seconds without a message that are a silence, those after it in which messages may still come that it held up, and those by which
        // these are later than others. A line that falls silent again within Rare seconds delivers all of them in bursts.
        const double Silence = .1, Moment = .25, Late = .05, Rare = .6;
        var (measured, since) = (at - Clock.RealNow, Clock.RealNow - newsMeasuredAt);
        newsMeasuredAt = Clock.RealNow;
        if (since > Silence)
        {
            if (Clock.RealNow - silentAt > Rare) heldUpUntil = Clock.RealNow + Moment;
            silentAt = Clock.RealNow;
        }
        // What was held up doesn't tell how old the next news will be. By its age, everything would be shown where it was before, and then
        // leap ahead.
        if (Clock.RealNow <= heldUpUntil && measured < newsOffset - Late) return;
        newsOffset = double.IsNaN(newsOffset) || Math.Abs(measured - newsOffset) > Jump
            ? measured
            : newsOffset + (measured - newsOffset) * Math.Min(1, since / SettlingSeconds);
    }

    /// <summary>
    /// Corrects the estimate by a tenth of each measurement's difference. The first two may come before the round trip is known, so the
    /// third still replaces them.
    /// </summary>
    private void SetClock(double measured)
    {
        // A message can be late but never early, so the better of two measurements is the greater one.
        var better = Math.Max(measured, measuredOffset);
        measuredOffset = measured;
        ClockOffset += (better - ClockOffset) * (++clockMeasurements <= 3 || Math.Abs(better - ClockOffset) > Jump ? 1 : .1);
    }
}
