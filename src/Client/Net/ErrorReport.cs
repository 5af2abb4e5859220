namespace Dravo.Client;

/// <summary>Tells the server of faults.</summary>
public static class ErrorReport
{
    public static void SendErrorToServer(string error, JsonTree? ctx) { }

    public static void SendExceptionToServer(Exception e, JsonTree? ctx) { }
}
