namespace Roguelike.Feel;

/// <summary>Turns flames to the camera, shows them only while their fire burns, and lets its light flicker.</summary>
[Order(9000)]
public sealed class FlameCards : Component
{
    private static readonly Dice Rng = new(3307);
    private static readonly List<FlameCards> Fires = [];
    private readonly List<Renderer> cards = [];
    private ParticleSystem? fire;
    private Light? glow;
    private float brightness, timeOffset;
    private bool lit = true;

    /// <summary>All fires of the scene that can crackle, whether they burn now or not.</summary>
    public static IReadOnlyList<FlameCards> SceneFires => Fires;

    public bool Audible => fire != null && fire.IsEmitting && cards is [var first, ..] && first != null && first.Enabled;

    /// <summary>Connects the flames to a particle system and a light, which show whether the fire burns.</summary>
    public void Bind(ParticleSystem source, Light light)
    {
        (fire, glow, brightness, timeOffset) = (source, light, light.Intensity, Rng.Between(0, 9));
        if (IsActiveAndEnabled && !Fires.Contains(this)) Fires.Add(this);
    }

    protected override void OnCreate() => Owner.GetAllInChildren(cards, includeInactive: true);

    protected override void OnEnable()
    {
        if (fire != null) Fires.Add(this);
    }

    protected override void OnDisable() => Fires.Remove(this);

    protected override void OnLateUpdate()
    {
        var burns = fire == null || fire.IsEmitting;
        if (burns != lit)
        {
            lit = burns;
            foreach (var card in cards)
                if (card != null) card.Enabled = lit;
        }
        var view = lit ? Camera.Main : null;
        if (view == null) return;
        var toCamera = Ground.Flat(view.Transform.Position - Transform.Position);
        if (toCamera.LengthSquared() > .01f) Transform.Rotation = Rotations.Look(toCamera);
        var now = Clock.Now + timeOffset;
        if (glow != null)
            // Waves without a common rhythm, so that the light seems to flicker at random.
            glow.Intensity = brightness * (1 + .09f * (float)Math.Sin(7.3f * now) * (float)Math.Sin(2.1f * now) + .06f * (float)Math.Sin(19 * now));
    }
}
