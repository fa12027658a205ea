namespace Roguelike.Scenes;

/// <summary>Templates of all fighters, each a body with its behaviour.</summary>
public static class FighterTemplates
{
    private static readonly Dictionary<FoeKind, Material> ClothesMaterials = [];
    private static Material? freedClothes;

    /// <summary>A template for each of the thralls' bodies, so that all machines of a session show the same men.</summary>
    public static readonly Template[] Thralls = [.. Enumerable.Range(0, 3).Select(static who =>
        new Template("Thrall", made => MakeThrall(made, BodyMeshes.Thrall(who))))];

    private static int thrallsMade;

    public static readonly Template
        Hero = new("Hero", static made =>
        {
            var (rig, _) = MakeFighter(made, CombatTeam.Team1, BodyMeshes.Of(HeroClass.Swordsman), scale: 1);
            made.Add<RoguelikeStats>();
            var trail = made.Add<WeaponTrail>();
            (trail.Hand, trail.TipLocal) = (made.Transform.Descendant("RightHand"), rig.WeaponTipLocal);
            made.Add<PlayerController>();
        }),
        Kinsman = new("Kinsman", static made =>
        {
            MakeFighter(made, CombatTeam.Team1, BodyMeshes.Kinsman(0), scale: 1).Body.Material = AnimatedBody.KinSkin;
            made.Add<NearThinning>();
            made.Add<AllyFollower>().ColourMeshes = [.. Enumerable.Range(0, 3).Select(static who => BodyMeshes.Kinsman(who).Body.Skin)];
        }),
        Shield = new("Shield", static made =>
        {
            var renderer = made.Add<MeshRenderer>();
            (renderer.Mesh, renderer.Material) = (BodyMeshes.ThrallShield, AnimatedBody.Skin);
        }),
        Drum = new("Vota", static made =>
        {
            var renderer = made.Add<MeshRenderer>();
            (renderer.Mesh, renderer.Material) = (BodyMeshes.WarDrum, AnimatedBody.Skin);
        }),
        Thrall = Thralls[0],
        Slinger = new("Slinger", static made => MakeThrall(made, BodyMeshes.Slinger).SetFirstKind(FoeKind.Slinger)),
        Ambusher = new("Ambusher", static made => MakeThrall(made, BodyMeshes.Ambusher).SetFirstKind(FoeKind.Abrek)),
        Giant = new("Giant", static made => AddRankGear(MakeGiant(made, BodyMeshes.Giant))),
        Smith = new("Pkharmat", static made =>
        {
            MakeGreatBoss(made, BodyMeshes.Smith, UltimateBoss.Pkharmat, rage: new(2.4f, 2, 1.2f), glowShare: .5f);
            made.Add<SmithFire>();
        }),
        Serpent = new("Sarmak", static made =>
        {
            BodyMeshes.Serpent.Spawn(made.Transform, AnimatedBody.Skin);
            // Only the coils in the way thin out, since the head shows which blow comes.
            var thinning = made.Add<CoverThinning>();
            (thinning.Girth, thinning.Within) = (.6f, 2.2f);
            made.Add<SerpentRig>();
            made.Add<SarmakMoves>();
        }),
        SwordGiant = new("Seska", static made =>
        {
            MakeGreatBoss(made, BodyMeshes.SwordGiant, UltimateBoss.Seska, rage: new(2.2f, .9f, .5f), glowShare: .25f);
            var trail = made.Add<WeaponTrail>();
            (trail.Hand, trail.TipLocal, trail.EdgeTint) =
                (made.Transform.Descendant("RightHand"), made.Get<RigAnimator>()!.WeaponTipLocal, new(.85f, .9f, 1));
            made.Add<SeskaMoves>();
        });

    /// <summary>Returns the template of a thrall with another body than the last one had.</summary>
    public static Template NextThrall() => Thralls[thrallsMade++ % Thralls.Length];

    /// <summary>Makes a body light up when it is hit: a foe turns pale, a fighter on the hero's side gets a red outline.</summary>
    public static void Flinch(SceneObject body, bool isFriendly)
    {
        var flash = body.Add<HitFlash>();
        flash.FlashColour = isFriendly ? new(1, .88f, .86f) : new(1, .93f, .86f);
        flash.Rim = isFriendly ? new(.85f, .16f, .1f) : null;
    }

    /// <summary>Returns the clothes' material for a kind of foe, or null if the kind has no colour of its own.</summary>
    public static Material? ClothesMaterial(FoeKind kind)
    {
        if (kind.ClothesColour is not { } colour) return null;
        if (ClothesMaterials.TryGetValue(kind, out var made)) return made;
        var material = DyedSkin(colour);
        ClothesMaterials[kind] = material;
        return material;
    }

    /// <summary>Dyes skin and clothes of thralls who fight for the heroes as warm as those of their kin, while foes look cold.</summary>
    public static Material FreedClothes => freedClothes ??= DyedSkin(new(1.5f, 1.05f, .78f));

    private static ThrallWarrior MakeThrall(SceneObject made, AnimatedBody figure)
    {
        MakeFighter(made, CombatTeam.Enemy, figure, scale: 1);
        return made.Add<ThrallWarrior>();
    }

    private static GiantRegalia MakeGiant(SceneObject made, AnimatedBody figure)
    {
        var (_, body) = MakeFighter(made, CombatTeam.Enemy, figure, BodyMeshes.GiantScale);
        // Only the outline lights up: three kinsmen strike a giant so often that his large body would look like unpainted clay.
        made.Get<HitFlash>()!.Rim = new(.62f, .52f, .42f);
        var regalia = made.Add<GiantRegalia>();
        regalia.Body = body;
        // His arms and his weapon stay, since they show which blow comes.
        var thinning = made.Add<CoverThinning>();
        (thinning.Within, thinning.HoldsThickWeapon) = (1.3f, figure != BodyMeshes.SwordGiant);
        made.Add<UlmarGiant>();
        return regalia;
    }

    private static void MakeGreatBoss(SceneObject made, AnimatedBody figure, UltimateBoss boss, Colour rage, float glowShare)
    {
        MakeGiant(made, figure);
        WoundBar.MakeBossBar(made, boss);
        BossRageGlow.Add(made.Get<UlmarGiant>()!, made, rage, glowShare);
    }

    /// <summary>Adds the gear of all ranks that a giant may get, disabled at first.</summary>
    private static void AddRankGear(GiantRegalia regalia)
    {
        (regalia.WarlordBody, regalia.ElderBody) =
            (DyedSkin(new(1.34f, 1.14f, .96f)), DyedSkin(new(1.3f, 1.38f, 1.44f)));
        for (var i = 0; i < regalia.RankGear.Length; i++)
        {
            regalia.RankGear[i] = BodyMeshes.Regalia[i].DressUp(regalia.Body!).Owner;
            regalia.RankGear[i]!.SetActive(false);
        }
    }

    private static Material DyedSkin(Colour colour) => new(AnimatedBody.Skin) { Colour = colour };

    /// <summary>Adds the components that all fighters have. Their order matters, since later ones read earlier ones.</summary>
    private static (RigAnimator Rig, SkinnedMeshRenderer Body) MakeFighter(SceneObject made, CombatTeam team, AnimatedBody figure,
        float scale)
    {
        made.Transform.LocalScale = new(scale);
        made.Add<HealthComponent>();
        made.Add<DamageReceiverComponent>();
        made.Add<TeamMembership>().InitialTeam = team;
        SceneObject aim = new("AimPoint", made.Transform);
        aim.Transform.LocalPosition = new(0, 1.2f, 0);
        made.Add<CombatTargetComponent>().SetAimPoint(aim.Transform);
        var walker = made.Add<CharacterBody>();
        (walker.Radius, walker.Height, walker.Centre) = (.4f, 1.8f, new(0, .9f, 0));
        made.Add<KnockbackReceiver>();
        made.Add<OutOfBoundsGuard>();
        if (team == CombatTeam.Enemy && Platform.Current.HasGraphics) WoundBar.AddTo(made);
        Flinch(made, isFriendly: team == CombatTeam.Team1);
        var rig = made.Add<RigAnimator>();
        return (rig, figure.AddBody(new SceneObject("Visual", made.Transform).Transform, rig));
    }
}
