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
    private const float Old = 2;

    /// <summary>
    /// Number of accounts in a row, and seconds of game time, for which a difference must last. What moves or ends right now may differ
    /// for a moment, and on a busy machine game time falls behind.
    /// </summary>
    private const int Lasting = 3;

    private const double Slip = .5, LongestFire = 15;

    private Dictionary<string, (int Times, double Since)> differing = [];
    private readonly HashSet<string> named = [];
    private NetworkClient? heard;
    private Telling? latest;
    private double nextTelling, ahead, slippedUntil;
    private int compared;

    static PartyWatch() => Codecs.Register<Telling>(
        static (to, told) =>
        {
            to.Double(told.At);
            to.Double(told.GameTime);
            to.List(told.Lines);
        },
        static from => new(from.Double(), from.Double(), from.List<string>()));

    /// <summary>All differences that have lasted, without the numbers and places of the things.</summary>
    public HashSet<string> Found { get; } = [];

    protected override void OnStart()
    {
        Game.Quitting += Conclude;
        Screen.IsDrawn = false;
        var seed = Switches.Soak.Whole ?? 0;
        // Runs that reach the end of a map meet a great boss there, which depends on the seed.
        UltimateRoute.Forced = UltimateBoss.All[seed % UltimateBoss.All.Count];
        if (!Switches.Party.Is("client") && !Switches.Match.Is("client") || GameSwitches.Port.Whole is not { } host) return;
        // The last digit of a guest's seed is his number.
        var own = host + seed % 10;
        var line = BadConnection.Open(own, host);
        (line.Loss, line.Delay) = (.03f, .03f);
        GameSwitches.Port.Set($"{own}");
    }

    protected override void OnLateUpdate()
    {
        // This game runs in real time. Without a limit, a program that draws nothing would make thousands of frames a second and leave
        // the others no time.
        Screen.FrameRate = 60;
        if (Find.First<RoguelikeNetworkManager>() is not { Client: { } client } session) return;
        if (session.Server is null)
        {
            if (heard != client)
            {
                (heard, differing, latest) = (client, [], null);
                client.Handlers.Register<Telling>((_, told) => latest = told);
            }
            if (latest is { } told && (float)(session.Time - told.At) is < Old and var age)
            {
                RecordSlip(told.GameTime + age - Clock.Now);
                Compare(new(told.Lines), MathF.Max(age, 0));
            }
            latest = null;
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

    private void Conclude() => Log.Info($"[Soak party] {compared} accounts compared with the host's");

    /// <summary>
    /// Notes when a machine has lost game time because it stood still for a moment. Fires burn longer there, so they aren't compared
    /// until all that burned at that moment are out.
    /// </summary>
    /// <param name="now">Seconds of game time that the host is ahead.</param>
    private void RecordSlip(double now)
    {
        if (Math.Abs(now - ahead) > Slip) (ahead, slippedUntil) = (now, Clock.RealNow + LongestFire);
    }

    private void Compare(PartyAccount host, float age)
    {
        compared++;
        Dictionary<string, (int Times, double Since)> now = [];
        foreach (var (fact, here, there) in PartyAccount.Take().DiffersFrom(host, age))
        {
            if (Clock.RealNow < slippedUntil && PartyAccount.EndsByItself(fact)) continue;
            var (times, since) = differing.GetValueOrDefault(fact, (0, Clock.Now));
            now[fact] = (times + 1, since);
            if (times + 1 < Lasting || Clock.Now - since < Lasting || !named.Add(fact)) continue;
            Log.Info($"[Soak] {fact}: here \"{here}\", on the host \"{there}\"");
            Found.Add(Digits().Replace(fact, "").Trim());
        }
        differing = now;
    }

    [GeneratedRegex(@" -?\d+(,-?\d+)?")]
    private static partial Regex Digits();

    private readonly record struct Telling(double At, double GameTime, string[] Lines);
}
