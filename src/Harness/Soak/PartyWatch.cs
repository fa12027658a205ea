using System.Text.RegularExpressions;
using Engine.Networking;
using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>
/// Lets the host of a shared run or match tell his guests once a second what it looks like on his machine, and has each guest compare
/// that with what he sees. The account comes after all older messages, so hardly any difference is justified.
/// </summary>
[Order(20000)]
internal sealed partial class PartyWatch : Component
{
    private const float TellEvery = 1;

    /// <summary>
    /// Seconds after which an account is too old to be compared. When nothing came through for a while, several arrive at once.
    /// </summary>
    private const float MaxAge = 2;

    /// <summary>
    /// Number of accounts in a row, and seconds of game time, for which a difference must last. What moves or ends right now may differ
    /// for a moment, and on a busy machine game time falls behind.
    /// </summary>
    private const int RequiredAccounts = 3;

    private const double MinSlipSeconds = .5, MaxFireSeconds = 15;

    private Dictionary<string, (int Times, double Since)> differing = [];
    private readonly HashSet<string> loggedFacts = [];
    private NetworkClient? currentClient;
    private Telling? latestTelling;
    private double nextTelling, hostLead, slippedUntil;
    private int comparedAccounts;

    static PartyWatch() => Codecs.Register<Telling>(
        static (writer, telling) =>
        {
            writer.Double(telling.At);
            writer.Double(telling.GameTime);
            writer.List(telling.Lines);
        },
        static reader => new(reader.Double(), reader.Double(), reader.List<string>()));

    /// <summary>All differences that have lasted, without the numbers and places of the things.</summary>
    public HashSet<string> Found { get; } = [];

    protected override void OnStart()
    {
        Game.Quitting += Conclude;
        Screen.IsDrawn = false;
        var seed = Switches.Soak.Whole ?? 0;
        // Runs that reach the end of a map meet a great boss there, which depends on the seed.
        UltimateRoute.Forced = UltimateBoss.All[Math.Abs(seed % UltimateBoss.All.Count)];
    }

    protected override void OnLateUpdate()
    {
        // This game runs in real time. Without a limit, a program that draws nothing would make thousands of frames a second and leave
        // the others no time.
        Screen.FrameRate = 60;
        if (Find.First<RoguelikeNetworkManager>() is not { Client: { } client } session) return;
        if (session.Server is null)
        {
            if (currentClient != client)
            {
                (currentClient, differing, latestTelling) = (client, [], null);
                client.Handlers.Register<Telling>((_, telling) => latestTelling = telling);
            }
            if (latestTelling is { } telling && (float)(session.Time - telling.At) is < MaxAge and var age)
            {
                RecordSlip(telling.GameTime + age - Clock.Now);
                Compare(new(telling.Lines), MathF.Max(age, 0));
            }
            latestTelling = null;
            // What a guest does while the host is paused counts only when the host goes on.
            if (Clock.Scale <= 0) differing.Clear();
        }
        else if (Clock.RealNow >= nextTelling)
        {
            nextTelling = Clock.RealNow + TellEvery;
            session.Server.Send(new Telling(session.Time, Clock.Now, PartyAccount.Take().Lines));
        }
    }

    protected override void OnDestroy() => Game.Quitting -= Conclude;

    private void Conclude() => Log.Info($"[Soak party] {comparedAccounts} accounts compared with the host's");

    /// <summary>
    /// Notes when a machine has lost game time because it stood still for a moment. Fires burn longer there, so they aren't compared
    /// until all that burned at that moment are out.
    /// </summary>
    /// <param name="lead">Seconds of game time that the host is ahead.</param>
    private void RecordSlip(double lead)
    {
        if (Math.Abs(lead - hostLead) > MinSlipSeconds) (hostLead, slippedUntil) = (lead, Clock.RealNow + MaxFireSeconds);
    }

    private void Compare(PartyAccount host, float age)
    {
        comparedAccounts++;
        Dictionary<string, (int Times, double Since)> stillDiffering = [];
        foreach (var (fact, here, there) in PartyAccount.Take().DiffersFrom(host, age))
        {
            if (Clock.RealNow < slippedUntil && PartyAccount.EndsByItself(fact)) continue;
            var (count, since) = differing.GetValueOrDefault(fact, (0, Clock.Now));
            stillDiffering[fact] = (count + 1, since);
            if (count + 1 < RequiredAccounts || Clock.Now - since < RequiredAccounts || !loggedFacts.Add(fact)) continue;
            Log.Info($"[Soak] {fact}: here \"{here}\", on the host \"{there}\"");
            Found.Add(Digits().Replace(fact, "").Trim());
        }
        differing = stillDiffering;
    }

    [GeneratedRegex(@" -?\d+(,-?\d+)?")]
    private static partial Regex Digits();

    private readonly record struct Telling(double At, double GameTime, string[] Lines);
}
