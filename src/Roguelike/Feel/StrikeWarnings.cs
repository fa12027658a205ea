namespace Roguelike.Feel;

/// <summary>
/// Shows in a crowd which thralls strike next: the outline of a thrall grows warm until his blow lands, and his weapon glints shortly
/// before. Only the three nearest to the hero have such a sign, since more would tell nothing.
/// </summary>
public sealed class StrikeWarnings : Component
{
    private readonly Sign[] signs = [new(), new(), new()];
    private RoguelikeGameController? game;

    protected override void OnCreate() => game = Get<RoguelikeGameController>();

    protected override void OnLateUpdate()
    {
        foreach (var sign in signs) sign.RemoveIfOver();
        var hero = game != null ? game.Hero : null;
        if (hero == null || hero.Targetable == null) return;
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (thrall != null && thrall.IsWindingUp && Hostiles.AreHostile(thrall.Self, hero.Targetable) && !IsShown(thrall))
                Offer(thrall, hero.Transform.Position);
        foreach (var sign in signs) sign.Show();
    }

    private bool IsShown(ThrallWarrior thrall)
    {
        foreach (var sign in signs)
            if (ReferenceEquals(sign.Striker, thrall)) return true;
        return false;
    }

    /// <summary>Gives a thrall a free sign, or else the sign of the thrall farthest from the hero, if that one is farther away.</summary>
    private void Offer(ThrallWarrior thrall, Vector3 hero)
    {
        Sign? replaced = null;
        var farthest = Ground.DistanceSquared(thrall.Transform.Position, hero);
        foreach (var sign in signs)
        {
            var distance = sign.Striker != null ? Ground.DistanceSquared(sign.Striker.Transform.Position, hero) : float.PositiveInfinity;
            if (distance > farthest) (replaced, farthest) = (sign, distance);
        }
        replaced?.Mark(thrall);
    }

    private sealed class Sign
    {
        /// <summary>Seconds before the blow at which the weapon glints.</summary>
        private const float GlintAhead = .3f;

        /// <summary>Strength of the outline at first. It reaches 1 when the blow lands.</summary>
        private const float FirstStrength = .35f;

        private static readonly PropertyId Halo = "_HaloColor";
        private static readonly Colour Warm = new(.82f, .32f, .13f);

        private readonly List<SkinnedMeshRenderer> body = [];
        private Transform? hand;
        private double since;
        private bool glinted;

        public ThrallWarrior? Striker { get; private set; }

        public void Mark(ThrallWarrior thrall)
        {
            Drop();
            // A weapon whose moment to glint is over doesn't do so later.
            (Striker, since, glinted) = (thrall, Clock.Now, thrall.StrikeAt - Clock.Now < GlintAhead - .1f);
            hand = thrall.Transform.Descendant("RightHand");
            thrall.Owner.GetAllInChildren(body);
        }

        public void RemoveIfOver()
        {
            if (Striker == null || !Striker.IsWindingUp) Drop();
        }

        public void Show()
        {
            if (Striker == null) return;
            var secondsLeft = (float)(Striker.StrikeAt - Clock.Now);
            if (!glinted && secondsLeft <= GlintAhead)
            {
                glinted = true;
                if (hand != null && Striker.Rig != null) ImpactFx.BladeGlint(hand.PointToWorld(.9f * Striker.Rig.WeaponTipLocal));
            }
            var progress = Math.Clamp((float)(Clock.Now - since) / MathF.Max((float)(Striker.StrikeAt - since), .01f), 0, 1);
            Outline(Warm * (FirstStrength + (1 - FirstStrength) * progress));
        }

        private void Drop()
        {
            Outline(null);
            body.Clear();
            Striker = null;
        }

        /// <summary>Sets the colour of the outline. Other highlights stay, such as a wound's flash.</summary>
        private void Outline(Colour? colour)
        {
            foreach (var renderer in body)
                if (renderer != null) renderer.Write(Halo, colour);
        }
    }
}
