namespace Engine;

/// <summary>
/// Timed behaviour of a component: an iterator that waits between its steps. It ends with its last step, when it is stopped, when its
/// object is switched off or destroyed, or when a step fails; its <c>finally</c> blocks run each time.
/// </summary>
public sealed class Routine
{
    private static readonly List<Routine> Running = [];

    private readonly Component owner;
    private readonly Stack<IEnumerator<Wait>> steps = new();
    private List<Routine>? waiters;
    private Wait wait;
    private double wakesAt;
    private int waitsSinceFrame;
    private bool stepping;

    private Routine(Component owner, IEnumerator<Wait> first)
    {
        this.owner = owner;
        steps.Push(first);
    }

    public bool IsDone { get; private set; }

    /// <summary>The exception that ended the routine, if any.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>Ends the routine where it waits, together with the nested steps it waits for. Does nothing once it has ended.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        owner.Routines?.Remove(this);
        // A routine that stops itself finishes the step it is in.
        if (!stepping) Close();
    }

    internal static Routine Start(Component owner, IEnumerator<Wait> first)
    {
        Routine routine = new(owner, first);
        if (!owner.Owner.Active)
        {
            Log.Warning($"{owner.GetType().Name} on \"{owner.Name}\" is switched off and starts no routine.");
            routine.IsDone = true;
            first.Dispose();
            return routine;
        }
        (owner.Routines ??= []).Add(routine);
        Running.Add(routine);
        routine.Step();
        return routine;
    }

    /// <summary>Continues all routines that have waited long enough, in the order they were started.</summary>
    internal static void RunDue()
    {
        for (var i = 0; i < Running.Count; i++)
        {
            var routine = Running[i];
            if (routine.IsDone || routine.waitsSinceFrame >= Clock.Frame) continue;
            var due = routine.wait.Kind switch
            {
                WaitKind.Frame => true,
                WaitKind.Game => Clock.Now >= routine.wakesAt,
                WaitKind.Real => Clock.RealNow >= routine.wakesAt,
                _ => false,
            };
            if (!due) continue;
            using (Profiler.Component(routine.owner, "routines")) routine.Step();
        }
        Running.RemoveAll(static routine => routine.IsDone);
    }

    internal static void RunEndOfFrame()
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is { IsDone: false, wait.Kind: WaitKind.EndOfFrame } routine) routine.Step();
    }

    private void Step()
    {
        stepping = true;
        try
        {
            while (!IsDone)
            {
                var current = steps.Peek();
                if (!current.MoveNext())
                {
                    steps.Pop().Dispose();
                    if (steps.Count > 0) continue;
                    break;
                }
                if (BeginWait(current.Current)) return;
            }
        }
        catch (Exception error)
        {
            Failure = error;
            Log.Exception(error, owner);
        }
        finally
        {
            stepping = false;
            if (IsDone) Close();
        }
        if (IsDone) return;
        IsDone = true;
        owner.Routines?.Remove(this);
        Close();
    }

    private bool BeginWait(Wait next)
    {
        wait = next;
        waitsSinceFrame = Clock.Frame;
        switch (next.Kind)
        {
            case WaitKind.Game:
                wakesAt = Clock.Now + Math.Max(next.Length, 0);
                return true;
            case WaitKind.Real:
                wakesAt = Clock.RealNow + Math.Max(next.Length, 0);
                return true;
            case WaitKind.Steps:
                steps.Push((IEnumerator<Wait>)next.Other!);
                return false;
            case WaitKind.Routine:
                var other = (Routine)next.Other!;
                if (other.IsDone) return false;
                (other.waiters ??= []).Add(this);
                return true;
            default:
                return true;
        }
    }

    private void Close()
    {
        while (steps.TryPop(out var step)) Guard.Call(step, static step => step.Dispose());
        if (waiters is not { } others) return;
        waiters = null;
        foreach (var other in others)
            if (!other.IsDone) other.Step();
    }
}
