namespace Engine;

public enum LogKind
{
    Info, Warning, Error, Assertion, Exception,
}
