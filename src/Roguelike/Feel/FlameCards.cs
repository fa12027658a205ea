namespace Roguelike.Feel;

/// <summary>Turns a fan of flames to the camera, and shows it only while its fire burns.</summary>
[Order(9000)]
public sealed class FlameCards : Component
{
    /// <summary>How far the first card of a fan is turned aside; the fan turns back by as much, so that it faces the camera.</summary>
    internal const float FirstTurn = 13;

    private static readonly List<FlameCards> Fires = [];
    private readonly List<Renderer> cards = [];
    private ParticleSystem? fire;
    private bool lit = true;

    /// <summary>The fires of the scene that can be heard, burning or not.</summary>
    public static IReadOnlyList<FlameCards> SceneFires => Fires;

    public bool Audible => fire != null && fire.IsEmitting && cards is [var first, ..] && first != null && first.Enabled;

    /// <summary>Ties the cards to a fire of particles.</summary>
    public void Bind(ParticleSystem source)
    {
        fire = source;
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
        var way = Ground.Flat(view.Transform.Position - Transform.Position);
        if (way.LengthSquared() > .01f) Transform.Rotation = Turns.Look(way) * Turns.About(Vector3.UnitY, -FirstTurn);
    }
}
