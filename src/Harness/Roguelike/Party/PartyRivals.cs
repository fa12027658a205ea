using System.Numerics;

namespace Harness.Roguelike;

/// <summary>
/// Tests on a rival what a hero can do to him. The host acts, and both games watch the rival and judge by the same measures. So an
/// effect that doesn't reach the other machine fails there.
/// </summary>
internal sealed class PartyRivals(RunDriver driver, bool hosts)
{
    /// <summary>
    /// Metres between the heroes for blows, the damage of a plain one, seconds for all tests together, the rival's health, and seconds
    /// before and after each test and for which he walks.
    /// </summary>
    private const float ArmsLength = 1.8f, BlowDamage = 10, Patience = 90, RivalHealth = 1000, SettleSeconds = .6f, WalkSeconds = 1.2f;

    /// <summary>All tests. The host announces each of them by its name, when it begins and again when it is over.</summary>
    private static readonly Trial[] All =
    [
        new("A plain blow", static rivals => rivals.Strike(), static (felt, _) => Near(felt.LastWound, BlowDamage)),
        new("Push", static rivals => rivals.Push(), static (felt, _) => felt.Moved > .6f),
        new("Wrestler's Throw", static rivals => rivals.Use("wrestlers_throw"), static (felt, _) => felt is { Moved: > 3, LastWound: > 20 }),
        new("Turpal's Challenge", static rivals => rivals.UseAndStrike("turpal_challenge"),
            static (felt, _) => Near(felt.LastWound, BlowDamage * 1.35f)),
        new("The Splitting Maul", static rivals => rivals.TestSplittingMaul(), static (felt, _) => Near(felt.LastWound, BlowDamage * 1.2f)),
        new("Seven Fathers", static rivals => rivals.TestSevenFathers(),
            static (felt, _) => felt.Fell && Near(felt.LastWound, BlowDamage * 1.15f)),
        new("Arrows", static rivals => rivals.Shoot(), static (felt, _) => felt.ArrowTurn is > 8 and < 20),
        new("A free walk", static rivals => rivals.LetWalk(), static (felt, _) => felt.Moved > 3, Walks: -1),
        new("Run It to the Ground", static rivals => rivals.LetWalk(() => rivals.Give("run_it_to_ground")),
            static (felt, free) => felt.Moved < .88f * free.Moved, Walks: -1),
        new("Kortali", static rivals => rivals.LetWalk(() => rivals.Press("kortali")),
            static (felt, free) => felt.Moved < .7f * free.Moved, Walks: -1),
        new("Field-Stones", static rivals => rivals.LetWalk(() => rivals.Press("field_stones")),
            static (felt, free) => felt.Moved < .6f * free.Moved, Walks: 1),
    ];

    private readonly List<Trial> finishedTrials = [];
    private readonly ScriptedCommands buttons = new();
    private readonly Dictionary<Arrow, (float Yaw, double At)> headings = [];
    private Trial? currentTrial;
    private Effect effect, freeWalk;
    private Vector3 rivalStart;
    private float rivalHealth;

    /// <summary>Boons that the tests grant. No hero may bring them along, since they would count twice.</summary>
    public static IReadOnlyList<string> Boons { get; } =
    [
        "wrestlers_throw", "turpal_challenge", "splitting_maul", "seven_fathers", "kortali", "run_it_to_ground", "field_stones",
        "stones_come_down", "field_is_won", "belkhi",
    ];

    private PlayerController Host => HeroOfColour(0);

    private PlayerController Rival => HeroOfColour(1);

    private SkillBehaviour[] Skills => Host.Owner.GetAllInChildren<SkillBehaviour>();

    public IEnumerator<Wait> Try()
    {
        PartySeat.SetPlayer(buttons);
        NewsFeed.Announced += Listen;
        try
        {
            if (hosts) driver.Run(Act());
            for (var until = Clock.RealNow + Patience; finishedTrials.Count < All.Length && Clock.RealNow < until;)
            {
                if (PartySeat.Own == null) yield break;
                if (currentTrial is not null) Watch();
                yield return Wait.Frame;
            }
        }
        finally
        {
            NewsFeed.Announced -= Listen;
        }
        if (finishedTrials.Count == All.Length) driver.MarkDone(Switches.PvpCheck);
    }

    private static PlayerController HeroOfColour(int colour) =>
        Find.All<HeroNetwork>().First(hero => hero.Colour == colour).Get<PlayerController>()!;

    /// <summary>Whether a value is close enough. It is rounded when it is sent, and armour may take its share.</summary>
    private static bool Near(float value, float wanted) => MathF.Abs(value - wanted) < .04f * wanted;

    private void Listen(News announcement)
    {
        if (announcement is not News.Line line || Array.Find(All, trial => trial.Name == line.Text) is not { } trial) return;
        if (currentTrial != trial)
        {
            (currentTrial, effect, rivalStart, rivalHealth) = (trial, default, Rival.Transform.Position, Rival.Health!.CurrentHealth);
            driver.Run(Photograph(trial));
            return;
        }
        buttons.Move = default;
        if (trial.Name == "A free walk") freeWalk = effect;
        driver.LogEvent($"pvp rival check: {trial.Name}: {effect} -> {Verdicts.Of(trial.IsFelt(effect, freeWalk))}");
        finishedTrials.Add(trial);
        currentTrial = null;
    }

    /// <summary>Takes a picture when the effect of a test should show.</summary>
    private IEnumerator<Wait> Photograph(Trial trial)
    {
        yield return Wait.Seconds(.5f);
        driver.Pictures.Shoot($"pvp {trial.Name}");
    }

    private void Watch()
    {
        var (currentHealth, position) = (Rival.Health!.CurrentHealth, Rival.Transform.Position);
        if (currentHealth < rivalHealth) effect = effect with { LastWound = rivalHealth - currentHealth };
        rivalHealth = currentHealth;
        effect = effect with { Fell = effect.Fell || currentHealth <= 0, Moved = MathF.Max(effect.Moved, Ground.Distance(position, rivalStart)) };
        if (Clock.Delta > 0)
            foreach (var arrow in Find.All<Arrow>()) effect = effect with { ArrowTurn = MathF.Max(effect.ArrowTurn, TurnOf(arrow)) };
        if (!hosts)
            buttons.Move = currentTrial!.Walks == 0 ? default : Stick(Ground.Flat(Host.Transform.Position - position).Unit() * currentTrial.Walks);
    }

    /// <summary>Returns how fast an arrow has turned since it was first seen, in degrees a second.</summary>
    private float TurnOf(Arrow arrow)
    {
        var yaw = Ground.Yaw(arrow.Transform.Forward);
        if (headings.TryAdd(arrow, (yaw, Clock.Now))) return 0;
        var (firstYaw, firstSeenAt) = headings[arrow];
        return Clock.Now > firstSeenAt ? MathF.Abs(Angles.Shortest(firstYaw, yaw)) / (float)(Clock.Now - firstSeenAt) : 0;
    }

    private Vector2 Stick(Vector3 direction)
    {
        var turned = Vector3.Transform(direction, Rotations.About(Vector3.UnitY, -Rival.CameraYaw));
        return new(turned.X, turned.Z);
    }

    /// <summary>Runs one test after the other on the host, each from the same places.</summary>
    private IEnumerator<Wait> Act()
    {
        while (PvpMatch.Current.OrNull() is not { Stage: PvpMatch.Phase.Live } || !PvpMatch.Allows(Host.Targetable, Rival.Targetable))
            yield return Wait.Frame;
        var (skillsBefore, maxHealth, speedBefore) = (Skills, Rival.Health!.MaxHealth, Rival.Stats!.MoveSpeedMultiplier);
        foreach (var skill in skillsBefore) skill.Enabled = false;
        Rival.Health.SetCurrentAndMaxHealth(RivalHealth, RivalHealth);
        foreach (var skill in skillsBefore) skill.Enabled = false;
        foreach (var trial in All)
        {
            while (Rival.Stats.MoveSpeedMultiplier < speedBefore) yield return Wait.Frame;
            Place(trial.Walks == 0 ? ArmsLength : trial.Walks > 0 ? 5 : 2.5f);
            yield return Wait.Seconds(SettleSeconds);
            NewsFeed.TellAll(trial.Name, 2);
            yield return Wait.For(trial.Act(this));
            yield return Wait.Seconds(SettleSeconds);
            NewsFeed.TellAll(trial.Name, 1);
            foreach (var skill in Skills) skill.Enabled = false;
        }
        Rival.Health.SetCurrentAndMaxHealth(maxHealth, maxHealth);
        foreach (var skill in Skills)
            if (skillsBefore.Contains(skill)) skill.Enabled = true;
            else skill.Destroy();
    }

    private void Place(float distance)
    {
        ArenaMapDirector.MoveBody(Host, default, Quaternion.Identity);
        ArenaMapDirector.MoveBody(Rival, new(0, 0, distance), Rotations.Look(-Vector3.UnitZ));
    }

    private IEnumerator<Wait> Strike()
    {
        var scale = Host.Events.DamageScaleFor(Rival.Targetable!);
        MeleeStrike.Strike(Host.Targetable, Rival.Targetable!, new(BlowDamage * scale, canEvade: false));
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
        Rival.Health!.SetCurrentAndMaxHealth(1, RivalHealth);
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
        yield return Wait.Seconds(SettleSeconds);
        var bowPosition = Host.Transform.Position + Vector3.UnitY * 1.4f;
        Arrow.Loose(bowPosition, Vector3.UnitZ, Rival.Targetable, heavy: false, static (_, _) => { }, fire: false, knife: false);
        ArenaMapDirector.MoveBody(Rival, new(5, 0, 12), Rotations.Look(-Vector3.UnitZ));
        yield return Wait.Seconds(1.5f);
    }

    private readonly record struct Effect(float LastWound, float Moved, bool Fell, float ArrowTurn)
    {
        public override string ToString() => $"last wound {LastWound:0.0}, moved {Moved:0.0} m{(Fell ? ", fell" : "")}"
            + (ArrowTurn > 0 ? $", arrows turned {ArrowTurn:0} degrees a second" : "");
    }

    /// <param name="Walks">Where the rival walks meanwhile: 1 towards the host, -1 away from him, 0 nowhere.</param>
    private sealed record Trial(string Name, Func<PartyRivals, IEnumerator<Wait>> Act, Func<Effect, Effect, bool> IsFelt, int Walks = 0);
}
