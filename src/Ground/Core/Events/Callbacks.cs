namespace Dravo.Client;

/// <summary>An event listener. The record is valid during the call only.</summary>
public delegate void CsCallbackFunc(XEvent e);

public delegate IEnumerator RoutineDelegate();

/// <param name="k">The mark's position in its sequence.</param>
public delegate void TimeSequenceCallBack(object? userdata, int k);

public delegate void DynamicTimeSequenceCallBack(object? userdata);
