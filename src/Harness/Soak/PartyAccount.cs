using System.Globalization;
using System.Numerics;
using Engine.Canvas;
using Engine.Networking;
using Engine.Numerics;

namespace Harness.Soak;

/// <summary>
/// Describes a shared run or match as one machine shows it, by facts on which all machines must agree. Each fact names a thing and what
/// is asked of it, such as "giant 14, rage", and has an answer.
/// </summary>
internal sealed class PartyAccount
{
    /// <summary>First letter of facts that only the machine of the hero's own player has to know.</summary>
    public const char Own = '*';

    /// <summary>Metres by which a thing's places on two machines may differ, since a serpent's fire follows heroes who run.</summary>
    private const float MaxPlaceDifference = 3;

    /// <summary>Most metres a second that a body runs, rolls or is pushed.</summary>
    private const float MaxBodySpeed = 15;

    private const string Place = ", place", Fire = ", burning";

    private readonly Dictionary<string, string> facts = [];

    /// <summary>Names and places of things that aren't objects of the session.</summary>
    private readonly List<(string What, Vector3 At)> unsharedThings = [];

    private PartyAccount()
    {
    }

    /// <summary>Reads the account of another machine.</summary>
    public PartyAccount(string[] lines)
    {
        foreach (var line in lines)
            if (line.Split('@') is [var name, var place]) unsharedThings.Add((name, ReadPlace(place)));
            else Add(line.Split('=')[0], line[(line.IndexOf('=') + 1)..]);
    }

    public string[] Lines =>
    [
        .. facts.Select(static fact => $"{fact.Key}={fact.Value}"),
        .. unsharedThings.Select(static thing => FormattableString.Invariant($"{thing.What}@{thing.At.X:0.#} {thing.At.Z:0.#}")),
    ];

    /// <summary>Describes the session as it stands on this machine.</summary>
    public static PartyAccount Take()
    {
        PartyAccount account = new();
        account.AddArena();
        account.AddGround();
        foreach (var identity in Find.All<NetworkIdentity>())
            if (identity.NetId > 0) account.AddShared(identity);
        return account;
    }

    /// <summary>Returns the facts on which this machine and its host don't agree, each with what both say.</summary>
    /// <param name="age">Seconds since the host's account was taken: what moves has got further by now.</param>
    public IEnumerable<(string Fact, string Here, string There)> DiffersFrom(PartyAccount host, float age)
    {
        foreach (var (fact, there) in host.facts)
            if (!facts.TryGetValue(fact, out var ownAnswer))
            {
                if (fact[0] != Own) yield return (fact, "nothing", there);
            }
            else if (!Agree(ownAnswer, there, fact.EndsWith(Place, StringComparison.Ordinal) ? age * MaxBodySpeed : 0))
                yield return (fact, ownAnswer, there);
        foreach (var (fact, here) in facts)
            if (!host.facts.ContainsKey(fact)) yield return (fact, here, "nothing");
        foreach (var (name, place) in unsharedThings)
            if (!host.unsharedThings.Exists(other => IsSame(other, (name, place)))) yield return ($"{name} at {Spot(place)}", "there", "nothing");
        foreach (var (name, place) in host.unsharedThings)
            if (!unsharedThings.Exists(other => IsSame(other, (name, place)))) yield return ($"{name} at {Spot(place)}", "nothing", "there");
    }

    /// <summary>Whether a fact is about a thing that ends by itself, by each machine's own clock.</summary>
    public static bool EndsByItself(string fact) => fact.EndsWith(Fire, StringComparison.Ordinal) || fact.Contains(" at ", StringComparison.Ordinal);

    private static bool IsSame((string What, Vector3 At) one, (string What, Vector3 At) other) =>
        one.What == other.What && Ground.Distance(one.At, other.At) < MaxPlaceDifference;

    /// <summary>Whether two answers agree. Texts must be equal; numbers may differ by the amount that the host's account adds to them.</summary>
    private static bool Agree(string ownAnswer, string hostAnswer, float extraTolerance)
    {
        if (ownAnswer == hostAnswer) return true;
        if (ownAnswer.Split('±') is not [var ownNumbers, _] || hostAnswer.Split('±') is not [var hostNumbers, var tolerance]) return false;
        return ownNumbers.Split(' ').Zip(hostNumbers.Split(' '))
            .All(pair => MathF.Abs(Read(pair.First) - Read(pair.Second)) <= Read(tolerance) + extraTolerance);
    }

    private static float Read(string number) => float.Parse(number, CultureInfo.InvariantCulture);

    private static Vector3 ReadPlace(string text) => text.Split(' ') is [var x, var z] ? new(Read(x), 0, Read(z)) : default;

    private static string WithTolerance(float value, float tolerance) => FormattableString.Invariant($"{value:0.##}±{tolerance:0.##}");

    private static string WithTolerance(Vector3 place, float tolerance) =>
        FormattableString.Invariant($"{place.X:0.#} {place.Y:0.#} {place.Z:0.#}±{tolerance:0.##}");

    private static string Spot(Vector3 place) => FormattableString.Invariant($"{place.X:0},{place.Z:0}");

    private void Add(string fact, object? answer) => facts[fact] = answer?.ToString() ?? "";

    private void AddArena()
    {
        if (Find.First<RoguelikeGameController>() is not { } game) return;
        Add("run, wave", game.CurrentWave);
        Add("run, difficulty", RunDifficulty.Current);
        Add("run, over", game.IsGameOver);
        if (game.IsGameOver && !PvpMatch.Active) Add("run, stones", game.StonesHaul);
        // The host still counts dead foes while they can be seen.
        if (Find.Named("Foes").OrNull()?.Get<Label>() is { } foesLabel)
            Add("bar, foes", WithTolerance(
                int.TryParse(foesLabel.Text.Split(' ')[^1], out var foes) ? foes : 0, 1 + Find.All<Foe>().Count(static foe => foe.IsDead)));
        if (Find.First<ArenaMapDirector>() is not { } arenas) return;
        Add("arena, plan", arenas.Standing is { } standing ? standing with { Centre = default, Yaw = 0 } : null);
        Add("arena, centre", WithTolerance(arenas.Standing?.Centre ?? default, .1f));
        Add("arena, weather", arenas.ThemeName);
        Add("arena, fog", WithTolerance(RenderSettings.FogDensity * 1000, .5f));
        Add("arena, sun", WithTolerance((Light.Sun.OrNull()?.Transform.Forward ?? default) * 10, .2f));
        Add("arena, open gates", string.Join(' ', ExitGate.Live.Where(static gate => gate.IsOpen).Select(static gate => $"{gate.Node}")));
        Add("arena, trail", string.Join(' ', RouteTrail.Visited.Select(static node => node.Index)));
    }

    private void AddGround()
    {
        foreach (var fire in HazardPatch.Active) Lay("burning ground", fire);
        foreach (var wall in Find.All<FieldStoneWall>()) Lay("stone wall", wall);
        foreach (var sign in Find.All<DangerMarkerPulse>()) Lay("warning", sign);
        foreach (var prop in Breakable.Live) Lay($"{prop.Type}", prop);
        foreach (var (place, _) in Brazier.Fallen()) unsharedThings.Add(("fallen brazier", place));
        foreach (var trunk in FelledTree.FelledPlaces) unsharedThings.Add(("felled tree", trunk));

        void Lay(string name, Component component) => unsharedThings.Add((name, component.Transform.Position));
    }

    private void AddShared(NetworkIdentity identity)
    {
        var body = identity.Owner;
        var hero = body.Get<PlayerController>();
        var foe = body.Get<Foe>();
        var hoard = body.Get<RewardChest>();
        var kinsman = body.Get<AllyFollower>();
        var kind = hero != null ? "hero"
            : foe != null ? foe is UlmarGiant ? "giant" : "thrall"
            : hoard != null ? "hoard"
            : kinsman != null ? "kinsman" : "rock";
        var name = $"{kind} {identity.NetId}";
        var health = body.Get<HealthComponent>();
        var fallen = health != null && health.IsDead;
        // A dead foe falls, lies and sinks by himself on every machine.
        if (fallen && foe != null) return;
        Add($"{name}, there", true);
        Add(name + Place, WithTolerance(identity.Transform.Position, 1.5f));
        Add($"{name}, size", WithTolerance(identity.Transform.LocalScale.X, .05f));
        if (health != null)
        {
            Add($"{name}, fallen", fallen);
            Add($"{name}, health", WithTolerance(health.CurrentHealth, 1 + health.MaxHealth * .01f));
            Add($"{name}, most health", WithTolerance(health.MaxHealth, 1));
        }
        if (body.Get<CombatTargetComponent>() is { } target) Add($"{name}, side", target.Membership.Value);
        Add(name + Fire, body.Get<Burning>() is { IsBurning: true });
        if (foe != null) AddFoe(name, foe);
        if (hero != null) AddHero(name, hero, identity.IsMine || identity.IsServer);
        if (kinsman != null) Add($"{name}, coat", kinsman.CoatIndex);
        if (hoard != null) Add($"{name}, state", $"{hoard.Kind.Name} unsealed {hoard.IsUnsealed} opened {hoard.IsOpened}");
    }

    private void AddFoe(string name, Foe foe)
    {
        Add($"{name}, kind", foe.Kind.Name);
        Add($"{name}, winding up", foe.IsWindingUp);
        if (foe is UlmarGiant giant) Add($"{name}, rage", giant.IsRaging);
    }

    private void AddHero(string name, PlayerController hero, bool isKnown)
    {
        Add($"{name}, class", hero.Class);
        Add($"{name}, hidden", hero.IsConcealed);
        Add($"{name}, guard broken", hero.GuardBroken);
        Add($"{name}, blade", BladeFx.FlagsOf(hero));
        Add($"{name}, colour", hero.Get<HeroNetwork>()?.Colour);
        if (hero.Get<CoopRunStats>() is { } stats) Add($"{name}, deeds", $"{stats.Kills} kills, {stats.Revives} revives");
        if (!isKnown) return;
        // While a hero is down, his player's view isn't sent to the host.
        if (!hero.IsDead) Add($"{Own}{name}, view", WithTolerance(Ground.Toward(hero.CameraYaw) * 10, 1));
        Add($"{Own}{name}, boons", string.Join(", ", hero.Stats.Acquired));
        Add($"{Own}{name}, abilities", string.Join(", ", Enumerable.Range(0, AbilityBar.SlotCount).Select(slot => hero.AbilityName(slot))));
    }
}
