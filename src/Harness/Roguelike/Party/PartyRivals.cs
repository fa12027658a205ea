using System.Numerics;

namespace Harness.Roguelike;

/// <summary>
/// Tests on a rival what a hero can do to him. The host acts, and both games watch the rival and judge by the same measures. So an
/// effect that doesn't reach the other machine fails there.
/// </summary>
internal sealed class PartyRivals(RunDriver driver, bool hosts)
{
    private const float ArmsLength = 1.8f, Blow = 10, Patience = 90, Sturdy = 1000, Settles = .6f, WalkSeconds = 1.2f;

    /// <summary>All tests. The host announces each of them by its name, when it begins and again when it is over.</summary>
    private static readonly Trial[] All =
    [
        new("A plain blow", static rivals => rivals.Strike(), static (felt, _) => Near(felt.LastWound, Blow)),
        new("Push", static rivals => rivals.Push(), static (felt, _) => felt.Moved > .6f),
        new("Wrestler's Throw", static rivals => rivals.Use("wrestlers_throw"), static (felt, _) => felt is { Moved: > 3, LastWound: > 20 }),
        new("Turpal's Challenge", static rivals => rivals.UseAndStrike("turpal_challenge"),
            static (felt, _) => Near(felt.LastWound, Blow * 1.35f)),
        new("The Splitting Maul", static rivals => rivals.TestSplittingMaul(), static (felt, _) => Near(felt.LastWound, Blow * 1.2f)),
        new("Seven Fathers", static rivals => rivals.TestSevenFathers(),
            static (felt, _) => felt.Fell && Near(felt.LastWound, Blow * 1.15f)),
        new("Arrows", static rivals => rivals.Shoot(), static (felt, _) => felt.ArrowTurn is > 8 and < 20),
        new("A free walk", static rivals => rivals.LetWalk(), static (felt, _) => felt.Moved > 3, Walks: -1),
        new("Run It to the Ground", static rivals => rivals.LetWalk(() => rivals.Give("run_it_to_ground")),
            static (felt, free) => felt.Moved < .88f * free.Moved, Walks: -1),
        new("Kortali", static rivals => rivals.LetWalk(() => rivals.Press("kortali")),
            static (felt, free) => felt.Moved < .7f * free.Moved, Walks: -1),
        new("Field-Stones", static rivals => rivals.LetWalk(() => rivals.Press("field_stones")),
            static (felt, free) => felt.Moved < .6f * free.Moved, Walks: 1),
    ];

    private readonly List<Trial> done = [];
    private readonly ScriptedCommands buttons = new();
    private readonly Dictionary<Arrow, (float Yaw, double At)> headings = [];
    private Trial? under;
    private Felt felt, free;
    private Vector3 start;
    private float health;

    /// <summary>Boons that the tests grant. No hero may bring them along, since they would count twice.</summary>
    public static IReadOnlyList<string> Boons { get; } =
    [
        "wrestlers_throw", "turpal_challenge", "splitting_maul", "seven_fathers", "kortali", "run_it_to_ground", "field_stones",
        "stones_come_down", "field_is_won", "belkhi",
    ];

    private PlayerController Host => Heroes(0);

    private PlayerController Rival => Heroes(1);

    private SkillBehaviour[] Skills => Host.Owner.GetAllInChildren<SkillBehaviour>();

    public IEnumerator<Wait> Try()
    {
        PartySeat.SetPlayer(buttons);
        NewsFeed.Announced += Listen;
        try
        {
            if (hosts) driver.Run(Act());
            for (var until = Clock.RealNow + Patience; done.Count < All.Length && Clock.RealNow < until;)
            {
                if (PartySeat.Own == null) yield break;
                if (under is not null) Watch();
                yield return Wait.Frame;
            }
        }
        finally
        {
            NewsFeed.Announced -= Listen;
        }
        if (done.Count == All.Length) driver.MarkDone(Switches.PvpCheck);
    }

    private static PlayerController Heroes(int colour) =>
        Find.All<HeroNetwork>().First(hero => hero.Colour == colour).Get<PlayerController>()!;

    /// <summary>Whether a value is close enough. It is rounded when it is sent, and armour may take its share.</summary>
    private static bool Near(float value, float wanted) => MathF.Abs(value - wanted) < .04f * wanted;

    private void Listen(News news)
    {
        if (news is not News.Line line || Array.Find(All, trial => trial.Name == line.Text) is not { } told) return;
        if (under != told)
        {
            (under, felt, start, health) = (told, default, Rival.Transform.Position, Rival.Health!.CurrentHealth);
            driver.Run(Photograph(told));
            return;
        }
        buttons.Move = default;
        if (told.Name == "A free walk") free = felt;
        driver.LogEvent($"pvp rival check: {told.Name}: {felt} -> {Verdicts.Of(told.IsFelt(felt, free))}");
        done.Add(told);
        under = null;
    }

    /// <summary>Takes a picture when the effect of a test should show.</summary>
    private IEnumerator<Wait> Photograph(Trial told)
    {
        yield return Wait.Seconds(.5f);
        driver.Pictures.Shoot($"pvp {told.Name}");
    }

    private void Watch()
    {
        var (now, at) = (Rival.Health!.CurrentHealth, Rival.Transform.Position);
        if (now < health) felt = felt with { LastWound = health - now };
        health = now;
        felt = felt with { Fell = felt.Fell || now <= 0, Moved = MathF.Max(felt.Moved, Ground.Distance(at, start)) };
        if (Clock.Delta > 0)
            foreach (var arrow in Find.All<Arrow>()) felt = felt with { ArrowTurn = MathF.Max(felt.ArrowTurn, TurnOf(arrow)) };
        if (!hosts) buttons.Move = under!.Walks == 0 ? default : Stick(Ground.Flat(Host.Transform.Position - at).Unit() * under.Walks);
    }

    /// <summary>Returns how fast an arrow has turned since it was first seen, in degrees a second.</summary>
    private float TurnOf(Arrow arrow)
    {
        var yaw = Ground.Yaw(arrow.Transform.Forward);
        if (headings.TryAdd(arrow, (yaw, Clock.Now))) return 0;
        var (first, since) = headings[arrow];
        return Clock.Now > since ? MathF.Abs(Angles.Shortest(first, yaw)) / (float)(Clock.Now - since) : 0;
    }

    private Vector2 Stick(Vector3 way)
    {
        var turned = Vector3.Transform(way, Rotations.About(Vector3.UnitY, -Rival.CameraYaw));
        return new(turned.X, turned.Z);
    }

    /// <summary>Runs one test after the other on the host, each from the same places.</summary>
    private IEnumerator<Wait> Act()
    {
        while (PvpMatch.Current.OrNull() is not { Stage: PvpMatch.Phase.Live } || !PvpMatch.Allows(Host.Targetable, Rival.Targetable))
            yield return Wait.Frame;
        var (own, most, pace) = (Skills, Rival.Health!.MaxHealth, Rival.Stats!.MoveSpeedMultiplier);
        foreach (var skill in own) skill.Enabled = false;
        Rival.Health.SetCurrentAndMaxHealth(Sturdy, Sturdy);
        foreach (var skill in own) skill.Enabled = false;
        foreach (var trial in All)
        {
            while (Rival.Stats.MoveSpeedMultiplier < pace) yield return Wait.Frame;
            Place(trial.Walks == 0 ? ArmsLength : trial.Walks > 0 ? 5 : 2.5f);
            yield return Wait.Seconds(Settles);
            NewsFeed.TellAll(trial.Name, 2);
            yield return Wait.For(trial.Act(this));
            yield return Wait.Seconds(Settles);
            NewsFeed.TellAll(trial.Name, 1);
            foreach (var skill in Skills) skill.Enabled = false;
        }
        Rival.Health.SetCurrentAndMaxHealth(most, most);
        foreach (var skill in Skills)
            if (own.Contains(skill)) skill.Enabled = true;
            else skill.Destroy();
    }

    private void Place(float apart)
    {
        ArenaMapDirector.MoveBody(Host, default, Quaternion.Identity);
        ArenaMapDirector.MoveBody(Rival, new(0, 0, apart), Rotations.Look(-Vector3.UnitZ));
    }

    private IEnumerator<Wait> Strike()
    {
        var scale = Host.Events.DamageScaleFor(Rival.Targetable!);
        MeleeStrike.Strike(Host.Targetable, Rival.Targetable!, new(Blow * scale, canEvade: false));
        yield return Wait.Frame;
    }

    private IEnumerator<Wait> Push()
    {
        buttons.Guard = true;
        yield return Wait.Seconds(.3f);
        buttons.Pending.LightAttack = true;
        yield return Wait.Seconds(.5f);
        buttons.Guard = false;
    }

    private IEnumerator<Wait> Use(string boon)
    {
        Press(boon);
        yield return Wait.Seconds(1);
    }

    /// <summary>Lets the rival walk, while something may slow him down.</summary>
    private IEnumerator<Wait> LetWalk(Action? hinder = null)
    {
        hinder?.Invoke();
        yield return Wait.Seconds(WalkSeconds);
    }

    private IEnumerator<Wait> UseAndStrike(string boon)
    {
        yield return Wait.For(Use(boon));
        yield return Wait.For(Strike());
    }

    /// <summary>Strikes a blow that was charged to the full, and then a plain one.</summary>
    private IEnumerator<Wait> TestSplittingMaul()
    {
        Give("splitting_maul");
        buttons.AttackDown = true;
        yield return Wait.Seconds(3);
        buttons.AttackDown = false;
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(Strike());
    }

    /// <summary>Names all seven fathers: six by clearing waves, and the last by killing the rival.</summary>
    private IEnumerator<Wait> TestSevenFathers()
    {
        Give("seven_fathers");
        for (var i = 0; i < 6; i++) HeroEvents.BroadcastWaveCleared();
        Rival.Health!.SetCurrentAndMaxHealth(1, Sturdy);
        buttons.Pending.LightAttack = true;
        yield return Wait.For(StageKit.Until(() => Rival.IsDead, 2));
        yield return Wait.For(StageKit.Until(() => !Rival.IsDead && PvpMatch.Allows(Host.Targetable, Rival.Targetable), 9));
        yield return Wait.For(Strike());
    }

    private void Give(string boon) => RewardChoice.From(BoonCatalog.ById(boon)!).Grant(Host);

    private void Press(string boon)
    {
        Give(boon);
        for (var slot = 0; slot < AbilityBar.SlotCount; slot++)
            if (Host.Abilities!.Get(slot).OrNull() is { Enabled: true }) buttons.Pending.PressAbility(slot);
    }

    /// <summary>Shoots at the rival, who steps aside as soon as the arrow is on its way.</summary>
    private IEnumerator<Wait> Shoot()
    {
        Place(12);
        yield return Wait.Seconds(Settles);
        var from = Host.Transform.Position + Vector3.UnitY * 1.4f;
        Arrow.Loose(from, Vector3.UnitZ, Rival.Targetable, heavy: false, static (_, _) => { }, fire: false, knife: false);
        ArenaMapDirector.MoveBody(Rival, new(5, 0, 12), Rotations.Look(-Vector3.UnitZ));
        yield return Wait.Seconds(1.5f);
    }

    private readonly record struct Felt(float LastWound, float Moved, bool Fell, float ArrowTurn)
    {
        public override string ToString() => $"last wound {LastWound:0.0}, moved {Moved:0.0} m{(Fell ? ", fell" : "")}"
            + (ArrowTurn > 0 ? $", arrows turned {ArrowTurn:0} degrees a second" : "");
    }

    /// <param name="Walks">Where the rival walks meanwhile: 1 towards the host, -1 away from him, 0 nowhere.</param>
    private sealed record Trial(string Name, Func<PartyRivals, IEnumerator<Wait>> Act, Func<Felt, Felt, bool> IsFelt, int Walks = 0);
}
