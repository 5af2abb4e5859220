/*
 * Draws the server's grid of cells as a picture to scan and shows the order's number, price and
 * product beside it. OnShow reads the grid with ReadCells and hands it to Paint, which gets the
 * pixels from GetColors and turns them upside down for the texture. The screen stays open until
 * the event "order_server_pay_ok", which PayController fires when the server reports a delivery.
 */
using System.Runtime.InteropServices;
using Dravo.Engine.Drawing;

namespace Dravo.Client;

/// <summary>A code for the camera of a phone, which leads to the payment; closes by itself once it is paid.</summary>
[Screen("QrCodeUI")]
public sealed class UIQrCode : XUI
{
    /// <summary>
    /// Both colours are opaque through their top byte, unlike the untouched pixels, which stay 0.
    /// </summary>
    private const uint Dark = 0xFF000000;
    private const uint Light = 0xFFFFFFFF;

    [Sample]
    private static void OpenSample()
    {
        string uid = GlobalManager.main_actor!.GetMainActorController()!.uid;
        JsonTree order = JsonTree.Create("c_order_id", uid + "_c-1-1", "recharge_id", RechargeTable.Rows.First().Id);
        GlobalManager.main_actor!.GetPayController()!.CreateEmptyOrder(order, "wx_qrcode", answer => UIMgr.instance.ShowUI("QrCodeUI", JsonTree.Create(
            "cells", answer["cells"], "prepay_id", answer.GetString("prepay_id"), "page", answer.GetString("page"), "price", 0.99f, "recharge_id", order.GetString("recharge_id"))));
    }

    /// <summary>One colour for each pixel, row after row from the bottom. What is left beyond the last whole cell stays transparent.</summary>
    public static uint[] GetColors(List<bool[]> cells, int width, int height)
    {
        uint[] colors = new uint[width * height];
        // Whole pixels only: 3 cells on 10 pixels are 3 wide each, and the last pixel is left
        // over. The grid needs at least one row, and its first row sets the cell width.
        int cellH = height / cells.Count, cellW = width / cells[0].Length;
        for (int i = 0; i < cells.Count; i++)
            for (int j = 0; j < cells[i].Length; j++)
                FillCellData(i * cellH, j * cellW, cellH, cellW, height, colors, cells[i][j] ? Dark : Light);
        return colors;
    }

    public override void OnStart()
    {
        base.OnStart();
        // Stays registered after it has fired, and closes the screen without looking at which
        // order was delivered.
        GlobalManager.instance.eventService.SetEventListener("order_server_pay_ok", this, _ => CloseUI(), once: false);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree ps = e.ps!;
        TextureWidget picture = xWidget<TextureWidget>("qrcode")!;
        picture.Texture = Paint(ReadCells(ps["cells"]), (int)picture.Width, (int)picture.Height);
        xLabel("OrderNo")!.Text = ps.GetString("prepay_id");
        // Only in the currency that the product is sold for.
        string sign = RechargeTable.Find(ps.GetString("recharge_id"))?.Unit ?? "￥";
        // At most two decimals and no trailing zeros: 6.50 is written as 6.5 and 6 as 6, with the
        // decimal sign of Habits.
        xLabel("TotalFee")!.Text = sign + ps.GetFloat("price").ToString("0.##", LocalizationMgr.Habits);
        xLabel("GoodsName")!.Text = PayController.GetOrderOnlyName(ps.GetString("recharge_id"));
        // Whoever plays on his own server has no phone that reaches it.
        string page = ps.GetString("page");
        // An empty page hides the button that would open it.
        xSubObject("open_page")!.SetActive(page.Length > 0);
        xButton("open_page")!.SetListener(() => PayInfo.OpenPage(page));
    }

    private static void FillCellData(int x, int y, int h, int w, int imgH, uint[] colors, uint color)
    {
        // Writes h runs of w pixels. In a 10 by 10 picture with cells of 3, the cell i = 1, j = 2
        // comes with x = 3 and y = 6, so its runs begin at 63, 73 and 83.
        for (int row = 0; row < h; row++) colors.AsSpan(x + (y + row) * imgH, w).Fill(color);
    }

    private static List<bool[]> ReadCells(object? cells) =>
        [.. ((System.Collections.IEnumerable)cells!).Cast<System.Collections.IEnumerable>().Select(static row => row.Cast<object>().Select(IsDark).ToArray())];

    /// <summary>
    /// Cells may be texts, booleans or numbers. Of texts only the exact "True" is dark; of numbers,
    /// whatever isn't 0.
    /// </summary>
    private static bool IsDark(object cell) => cell is string text ? text == "True" : Convert.ToBoolean(cell, CultureInfo.InvariantCulture);

    private static Texture Paint(List<bool[]> cells, int width, int height)
    {
        uint[] colors = GetColors(cells, width, height);
        uint[] fromTop = new uint[colors.Length];
        // GetColors counts rows from the bottom and the texture from the top, so in a height of 10
        // row 0 moves to row 9.
        for (int y = 0; y < height; y++) colors.AsSpan(y * width, width).CopyTo(fromTop.AsSpan((height - 1 - y) * width));
        return new Texture(width, height) { Pixels = MemoryMarshal.AsBytes(fromTop.AsSpan()).ToArray() };
    }
}
