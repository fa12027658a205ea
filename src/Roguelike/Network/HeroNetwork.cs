namespace Roguelike.Network;

/// <summary>
/// A hero's link to the other machines. The host simulates all heroes, also those of guests, and shares what others must see of them. A
/// guest's machine sends its player's input.
/// </summary>
public sealed partial class HeroNetwork : NetworkBehaviour
{
    public const string PlayerIdKey = "roguelike.coopPlayerId";

    private const int LongestName = 60;

    private static readonly Colour WardShimmer = new(.75f, .9f, 1);

    /// <summary>Colours that mark heroes, in the order of <see cref="Colour"/>.</summary>
    private static readonly Colour[] RingTints =
        [new(.55f, .95f, .55f, .9f), new(1, .76f, .3f, .9f), new(1, .42f, .56f, .9f), new(.78f, .82f, .95f, .9f)];

    private readonly Synced<int> comboCount;
    private readonly Synced<bool> guardBroken, concealed, warded, charging, arriving, smokeSpent;
    private readonly Synced<byte> blade, heroClass, colour;
    private readonly Synced<uint> lockedNetId, aimTargetNetId;
    private readonly Synced<float> stamina, kinRevive, aimSpeed;
    private readonly Synced<double> aimSince;
    private readonly SyncedList<AbilitySlotState> abilitySlots;
    private PlayerController controller = null!;

    static HeroNetwork()
    {
        Codecs.Register<AbilitySlotState>(
            static (to, slot) =>
            {
                to.Text(slot.Name ?? "");
                to.Byte(slot.Level);
                to.Float(slot.Cooldown);
                to.Double(slot.ReadyAt);
            },
            static from => new(from.Text(LongestName), from.Byte(), from.Float(0, 3600), from.Double()));
        RegisterCalls();
    }

    public HeroNetwork()
    {
        comboCount = Share(0);
        blade = Share<byte>(0, (_, look) => BladeFx.SetFlags(controller, look));
        lockedNetId = Share(0u, (before, id) =>
        {
            if (before == id) return;
            controller.LockedTarget = TargetOf(id);
            Log.Info($"[Roguelike] client lock-on: {(controller.LockedTarget != null ? controller.LockedTarget.Name : "none")}");
        });
        stamina = Share(1f, (_, share) => controller.StaminaFraction = share, ClampShare);
        guardBroken = Share(false, (_, broken) => ShowGuard(broken));
        kinRevive = Share(0f, (_, share) => controller.KinReviveProgress = share, ClampShare);
        heroClass = Share<byte>(0, (_, chosen) => ShowClass(chosen));
        concealed = Share(false, (_, hidden) => controller.WireConcealed(hidden));
        warded = Share(false, (_, on) => ShowWard(on));
        charging = Share(false, (_, on) => controller.ShowHostCharge(on));
        aimSince = Share(-1.0);
        aimSpeed = Share(1f, within: static speed => Math.Clamp(speed, .1f, 20));
        aimTargetNetId = Share(0u);
        colour = Share<byte>(0, (_, _) => ShowColour());
        arriving = Share(false, (_, _) => ShowArrival());
        smokeSpent = Share(false, (_, spent) => controller.WireSmoke(spent));
        abilitySlots = ShareList<AbilitySlotState>();

        // Machines number the calls by this order.
        boonGranted = Call<string>(CallWay.ToOwner, nameof(TargetBoonGranted), TakeBoon);
        modifierRecorded = Call<string>(CallWay.ToOwner, nameof(TargetModifierRecorded), TakeModifier);
        stonesHaul = Call<int>(CallWay.ToOwner, nameof(TargetStonesHaul), TakeStones);
        deedProgress = Call<DeedNews>(CallWay.ToOwner, nameof(TargetDeedProgress), TakeDeed);
        counterWindow = Call<float>(CallWay.ToOwner, nameof(TargetCounterWindow), OpenCounterWindow);
        counterConsumed = Call<ValueTuple>(CallWay.ToOwner, nameof(TargetCounterConsumed), _ => controller.CloseCounterWindow());
        feel = Call<Vector3>(CallWay.ToOwner, nameof(TargetFeel), ShowFeel, reliable: false);
        cameraFacing = Call<float>(CallWay.ToOwner, nameof(TargetSetCameraFacing), TurnCamera);
        sendCommands = Call<PlayerCommands>(CallWay.ToServer, nameof(CmdSendCommands), ReceiveCommands);
        applyMeta = Call<Joining>(CallWay.ToServer, nameof(CmdApplyMeta), JoinRun);
        applyLoadout = Call<Joining>(CallWay.ToServer, nameof(CmdApplyLoadout), JoinMatch);
    }

    /// <summary>Number of the hero's blows in a row, as the host counts them.</summary>
    public int ComboCount => comboCount.Value;

    /// <summary>0 for the host's own hero, 1 to 3 for those who joined.</summary>
    public int Colour => colour.Value;

    /// <summary>
    /// Whether the hero has his colour and his class. A player who joins gets them once his machine has loaded the run, and isn't seen until
    /// then.
    /// </summary>
    public bool IsSeated => !arriving.Value;

    /// <summary>The colour that marks the hero in the world.</summary>
    public Colour Tint => RingTints[Math.Min(Colour, 3)];

    /// <summary>Returns the seconds until an ability is ready.</summary>
    public float ReadyIn(AbilitySlotState slot) => (float)Math.Max(0, slot.ReadyAt - Identity.Session!.Time);

    /// <summary>Returns the contents of a slot of the ability bar; empty if there is no such slot.</summary>
    public AbilitySlotState Slot(int index) => index >= 0 && index < abilitySlots.Count ? abilitySlots[index] : default;

    /// <summary>Gives the hero of a player who joined his colour, on every machine.</summary>
    public void SetColour(int index)
    {
        if (!OnHost(nameof(SetColour))) return;
        (colour.Value, arriving.Value) = ((byte)index, false);
        ShowColour();
        ShowArrival();
    }

    /// <summary>Shares whether the hero is hidden from foes.</summary>
    public void ServerConcealed(bool hidden)
    {
        if (OnHost(nameof(ServerConcealed))) concealed.Value = hidden;
    }

    /// <summary>Shares whether the hero can neither deal nor take damage, which a shimmer shows.</summary>
    public void ServerWard(bool on)
    {
        if (!OnHost(nameof(ServerWard))) return;
        warded.Value = on;
        ShowWard(on);
    }

    protected override void OnCreate() => controller = Get<PlayerController>()!;

    protected override void OnUpdate()
    {
        if (IsServer) Publish();
        else if (Identity.IsMine) Play();
        JuiceKit.KinRing(Transform, controller.KinReviveProgress, Tint);
    }

    // A player may leave while his fallen hero is being revived.
    protected override void OnDestroy() => JuiceKit.KinRing(Transform, 0);

    private static float ClampShare(float share) => Math.Clamp(share, 0, 1);

    private static CombatTargetComponent? TargetOf(uint id)
    {
        var found = RoguelikeNetworkManager.Find(id);
        return found != null ? found.Owner.GetInChildren<CombatTargetComponent>() : null;
    }

    /// <summary>Called every frame on the host. Shares what has changed of the hero.</summary>
    private void Publish()
    {
        // A hero stops while his player's machine can't be heard, instead of walking on into the foes.
        if (Identity.OwnerConnection is { Silence: > SilenceSeconds }) remoteSource?.Clear();
        comboCount.Value = controller.Combo.Count;
        lockedNetId.Value = RoguelikeNetworkManager.IdOf(controller.LockedTarget);
        // Shares are rounded, so that they aren't sent anew in every frame.
        kinRevive.Value = MathF.Round(controller.KinReviveProgress * 20) / 20;
        stamina.Value = MathF.Round(controller.StaminaFraction * 50) / 50;
        guardBroken.Value = controller.GuardBroken;
        blade.Value = BladeFx.FlagsOf(controller);
        charging.Value = controller.IsChargingHeavy;
        smokeSpent.Value = controller.VanishReadyIn > 0;
        heroClass.Value = (byte)controller.Class;
        var draws = controller.AimDraw >= 0;
        if (draws != aimSince.Value >= 0)
        {
            aimSince.Value = draws ? Identity.Session!.Time : -1;
            aimSpeed.Value = controller.Stats.AttackSpeedMultiplier;
        }
        aimTargetNetId.Value = RoguelikeNetworkManager.IdOf(controller.AimTarget);
        if (controller.Abilities.OrNull() is not { } bar) return;
        for (var i = 0; i < AbilityBar.SlotCount; i++) PublishSlot(i, bar.Get(i));
    }

    private void PublishSlot(int index, ActiveAbility? ability)
    {
        AbilitySlotState now = default;
        if (ability != null)
        {
            var readyAt = ability.ReadyIn > 0 ? Identity.Session!.Time + ability.ReadyIn : 0;
            now = new(ability.AbilityName, (byte)ability.Level, ability.EffectiveCooldown, readyAt);
        }
        if (index >= abilitySlots.Count) abilitySlots.Add(now);
        else if (abilitySlots[index].DiffersFrom(now)) abilitySlots[index] = now;
    }

    /// <summary>Whether this is the host. Logs a warning if it isn't.</summary>
    private bool OnHost(string operation)
    {
        if (!IsServer) Log.Warning($"[Roguelike] {operation} on {Name}: only the host may do that");
        return IsServer;
    }

    private void ShowGuard(bool broken)
    {
        controller.GuardBroken = broken;
        if (!broken) return;
        controller.PlayGuardBreakFx();
        Log.Info("[Roguelike] client guard broken");
    }

    private void ShowClass(byte chosen)
    {
        var newClass = HeroClasses.Clamp(chosen);
        if (newClass == controller.Class) return;
        controller.SetClass(newClass);
        Log.Info($"[Roguelike] client hero class: netId={Identity.NetId} {newClass} local={Identity.IsMine}");
    }

    private void ShowWard(bool on)
    {
        if (Get<HitFlash>() is not { } flash) return;
        if (on) flash.Shimmer(WardShimmer, 2);
        else flash.StopShimmer();
    }

    private void ShowColour()
    {
        // A guest's own machine also has to know which heroes are foes.
        if (IsReplica && PvpMatch.Active && controller.Targetable != null) controller.Targetable.SetTeam(PvpMatch.TeamOf(Colour));
        if (!Platform.Current.HasGraphics || BodyMeshes.GuestMesh(controller.Class, Colour) is not { } coat) return;
        if (Owner.GetInChildren<SkinnedMeshRenderer>() is { } body) body.Mesh = coat;
        Log.Info($"[Roguelike] hero colour: netId={Identity.NetId} colour={Colour} coat={Colour} local={Identity.IsMine} server={IsServer}");
    }

    /// <summary>Hides the hero while his player joins. He would stand there as a swordsman, whatever his class.</summary>
    private void ShowArrival()
    {
        foreach (var part in Owner.GetAllInChildren<Renderer>()) part.ForcedOff = !IsSeated && !Identity.IsMine;
    }

    /// <summary>A slot of the ability bar as other machines know it.</summary>
    public readonly record struct AbilitySlotState(string? Name, byte Level, float Cooldown, double ReadyAt)
    {
        /// <summary>Whether other machines must hear of a change. A slightly different clock doesn't count.</summary>
        public bool DiffersFrom(AbilitySlotState other) =>
            (Name ?? "") != (other.Name ?? "") || Level != other.Level || Math.Abs(ReadyAt - other.ReadyAt) > .1;
    }
}
