/*
 * Snaps a scroll view to one child of an XList. A finished drag leads to Recenter, which picks the
 * nearest child, or its neighbour after a swipe, and hands it to CenterOn; that moves the panel
 * through Glide and then tells the listener and the dots. CenterPageIndex, CenterNext and
 * CenterPre go to a page by its number. They rely on the list and the view that Recenter looks up
 * and keeps, so they do nothing before it has found both.
 */
namespace Dravo.Client;

/// <summary>
/// Makes pages of a list in a scroll view: after each drag the nearest element glides to the middle, and a long swipe turns
/// exactly one page.
/// </summary>
public sealed partial class UICenterXListOnScrollView : Component
{
    public delegate void OnCenterCallback(SceneObject? centered, int pageCount, int pageIndex);

    /// <summary>Where the first page stands when it need not be centred.</summary>
    private const float FirstPageX = 2;

    /// <summary>How far the content would still have run counts a little when the nearest page is chosen.</summary>
    private const float MomentumShare = 0.05f;

    [Layout] public float springStrength = 8;

    /// <summary>A longer drag turns a page even if the old one is still nearest; 0 switches that off.</summary>
    [Layout] public float nextPageThreshold = 200;
    [Layout] public bool ignoreChildPivotOffset = true;
    [Layout] public bool needCenter = true;
    [Layout] public XScrollViewPoint? scPointList;
    public Action? onFinished;
    private OnCenterCallback? onCenter;
    private ScrollView? mScrollView;
    private XList? mXlist;
    private SceneObject? mCenteredObject;

    public int pageIndex { get; set; }

    public int pageCount { get; set; }

    public SceneObject? centeredObject => mCenteredObject.IsAlive() ? mCenteredObject : null;

    public void SetListener(OnCenterCallback? cb) => onCenter = cb;

    /// <param name="pageIdx">-1 for the page that is nearest to the middle.</param>
    public void Recenter(int pageIdx = -1)
    {
        if (!FindScrollView() || (mXlist ??= Object.GetComponentInChildren<XList>()) is not { } list || list.Object.ChildCount == 0) return;
        Vector3 center = PanelCenter();
        // Read before the momentum is cleared, which keeps the view's own run from working against
        // the glide. The point moves opposite to the run: content that would still go 50 to the
        // left is measured from 50 right of the middle, where a later page may be nearest.
        Vector2 ahead = mScrollView!.Momentum * mScrollView.MomentumAmount * MomentumShare;
        mScrollView.Momentum = Vector2.Zero;
        int nearest = FindNearest(list.Object, center - new Vector3(ahead, 0));
        // The search above is needed for a given page too, because it also counts pageCount, which
        // the listener and the dots receive.
        if (pageIdx != -1)
        {
            CenterPageIndex(pageIdx, true);
            return;
        }
        pageIndex = TurnBySwipe(list.Object, nearest);
        CenterOn(list.Object.Child(pageIndex), center, false);
    }

    public void CenterPageIndex(int idx, bool instant)
    {
        // A number off either end is ignored, so CenterNext on the last page and CenterPre on the
        // first change nothing.
        if (mXlist is not { } list || idx < 0 || idx >= list.count) return;
        pageIndex = idx;
        CenterOn(list[idx].Object, instant);
    }

    public void CenterNext() => CenterPageIndex(pageIndex + 1, false);

    public void CenterPre() => CenterPageIndex(pageIndex - 1, false);

    public void CenterOn(SceneObject? target, bool instant)
    {
        if (mScrollView.IsAlive()) CenterOn(target, PanelCenter(), instant);
    }

    public void CenterOn(SceneObject? target, Vector3 panelCenter, bool instant)
    {
        // The listener and the dots are told even if the target is null or nothing has to move.
        // They get pageIndex as it stands, so callers set it first.
        mCenteredObject = target;
        if (target.IsAlive() && mScrollView is { } view) Glide(view, target, panelCenter, instant);
        onCenter?.Invoke(centeredObject, pageCount, pageIndex);
        scPointList?.UpdatePointList(pageCount, pageIndex);
    }

    /// <summary>An element's middle, in its parent's space.</summary>
    public Vector3 GetChildLocalPos(SceneObject t)
    {
        Vector3 at = t.LocalPosition;
        if (!ignoreChildPivotOffset || t.GetComponent<Widget>() is not { } widget) return at;
        // Measures the pivot from the middle: an x offset of 0 gives -0.5, so with a width of 100
        // and a scale of 1 the middle lies 50 to the right of the position.
        Vector2 pivot = widget.Pivot.Offset() - new Vector2(0.5f);
        return at - new Vector3(t.LocalScale.X * widget.Width * pivot.X, t.LocalScale.Y * widget.Height * pivot.Y, 0);
    }

    protected override void OnEnabled()
    {
        // Until Recenter has found a view there is nothing to hook; FindScrollView does it then.
        if (mScrollView.IsAlive()) mScrollView.DragFinished = OnDragFinished;
    }

    protected override void OnDisabled()
    {
        // A handler that someone else has set meanwhile is left in place.
        if (mScrollView.IsAlive() && mScrollView.DragFinished == OnDragFinished) mScrollView.DragFinished = null;
    }

    private void OnDragFinished() => Recenter();

    private bool FindScrollView()
    {
        if (mScrollView.IsAlive()) return true;
        mScrollView = Object.GetComponentInParent<ScrollView>();
        if (mScrollView is null)
        {
            Log.Warning($"{this} needs a scroll view on an object above it");
            Enabled = false;
            return false;
        }
        mScrollView.DragFinished = OnDragFinished;
        return true;
    }

    private Vector3 PanelCenter()
    {
        Vector3[] corners = mScrollView!.Panel.WorldCorners;
        return (corners[0] + corners[2]) / 2;
    }

    private int FindNearest(SceneObject pages, Vector3 point)
    {
        pageCount = 0;
        int nearest = 0;
        float least = float.MaxValue;
        for (int i = 0; i < pages.ChildCount; i++)
        {
            SceneObject page = pages.Child(i);
            // Inactive children can't be chosen. Of two at the same distance the earlier one wins,
            // and if none is active the result is 0.
            if (!page.ActiveInHierarchy) continue;
            pageCount++;
            float distance = Vector3.DistanceSquared(pages.TransformPoint(GetChildLocalPos(page)), point);
            if (distance >= least) continue;
            (nearest, least) = (i, distance);
        }
        return nearest;
    }

    private int TurnBySwipe(SceneObject pages, int nearest)
    {
        // A swipe counts only while the old page is still the nearest. Once the drag has brought
        // another one nearest, turning again would skip a page.
        if (nextPageThreshold <= 0 || Touch.Current is not { IsProcessing: true } touch || centeredObject != pages.Child(nearest)) return nearest;
        // The threshold is compared after the root's scale is taken out: at a scale of 2 the drag
        // must exceed 400 to pass 200.
        Vector2 drag = touch.TotalDrag / (UiRoot.Current?.Scale ?? 1);
        float delta = mScrollView!.CanMoveHorizontally ? drag.X : mScrollView.CanMoveVertically ? drag.Y : drag.Length();
        // A positive drag goes back and a negative one goes on: -250 against a threshold of 200
        // turns page 2 into page 3. The first and the last page stay where there is no neighbour.
        if (delta > nextPageThreshold && nearest > 0) return nearest - 1;
        return delta < -nextPageThreshold && nearest < pages.ChildCount - 1 ? nearest + 1 : nearest;
    }

    private void Glide(ScrollView view, SceneObject target, Vector3 panelCenter, bool instant)
    {
        // What fits into the view would be put back by the next layout, under the pointer.
        if (!view.IsLonger) return;
        SceneObject panel = view.Panel.Object;
        Vector3 middle = target.Parent!.TransformPoint(GetChildLocalPos(target));
        // Both points are brought into the panel's space before they are subtracted; the next line
        // drops the axis along which the view can't move.
        Vector3 offset = panel.InverseTransformPoint(middle) - panel.InverseTransformPoint(panelCenter);
        offset = new Vector3(view.CanMoveHorizontally ? offset.X : 0, view.CanMoveVertically ? offset.Y : 0, 0);
        if (instant)
        {
            view.Move(new Vector2(-offset.X, -offset.Y));
            return;
        }
        Vector3 place = panel.LocalPosition - offset;
        // Only a glide gets this resting place, and only for the object named "0"; an instant move
        // has returned before.
        if (!needCenter && target.Name == "0") place.X = FirstPageX;
        // onFinished belongs to the glide alone: neither an instant move nor content that fits the
        // view gets this far.
        PanelSpring.Begin(view.Panel, place, springStrength).Finished = onFinished is { } finished ? () => finished() : null;
    }
}
