namespace Engine;

internal enum WaitKind
{
    Frame, EndOfFrame, Game, Real, Steps, Routine,
}
