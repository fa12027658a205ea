namespace Domain.Tests;

/// <summary>Expects a call to throw because of one of its arguments.</summary>
internal static class Refused
{
    public static void For(string parameter, Func<object?> act) => For(parameter, "", act);

    public static void For(string parameter, string message, Func<object?> act)
    {
        var error = Assert.ThrowsAny<ArgumentException>(act);
        Assert.Equal(parameter, error.ParamName);
        Assert.StartsWith(message, error.Message);
    }
}
