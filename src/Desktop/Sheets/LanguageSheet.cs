/*
 * Shows how text layout copes with different scripts and with inline markup. Take derives the
 * sheet's size from the number of samples, and Draw puts each sample on a card of its own, four to
 * a row. Each text is laid out twice from the same string, once as a paragraph and once forced
 * onto a single line, so the two ways of shrinking can be compared.
 */
using Dravo.Engine.Shots;
using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Desktop.Sheets;

/// <summary>The same message in every language of the game, wrapped, shrunk and marked up.</summary>
public static class LanguageSheet
{
    private const int Columns = 4;
    private const int CellWidth = 304;
    private const int CellHeight = 118;

    /// <summary>
    /// Each text carries its colour marks inline: a hex colour opens a span and [-] closes it. The
    /// last entry nests two colours, so the word "back" shows whether [-] returns to the outer one,
    /// and [World] shows what happens to brackets that hold no mark.
    /// </summary>
    private static readonly (string Name, string Text)[] s_texts =
    [
        ("Chinese-S", "欢迎来到德拉沃！长桌已经摆好，[FFD789]十位英雄[-]正在等你。"),
        ("Chinese-T", "歡迎來到德拉沃！長桌已經擺好，[FFD789]十位英雄[-]正在等你。"),
        ("English", "Welcome to Dravo! The Long Table is laid, [FFD789]ten heroes[-] wait for you."),
        ("German", "Willkommen in Dravo! Die Lange Tafel ist gedeckt, [FFD789]zehn Helden[-] warten schon."),
        ("French", "Bienvenue à Dravo ! La Longue Table est dressée, [FFD789]dix héros[-] t’attendent."),
        ("Italian", "Benvenuto a Dravo! La Lunga Tavola è pronta, [FFD789]dieci eroi[-] ti aspettano."),
        ("Spanish", "¡Bienvenido a Dravo! La Mesa Larga está puesta, [FFD789]diez héroes[-] te esperan."),
        ("Portuguese", "Bem-vindo a Dravo! A Mesa Longa está posta, [FFD789]dez heróis[-] esperam por ti."),
        ("Russian", "Добро пожаловать в Драво! Длинный стол накрыт, [FFD789]десять героев[-] ждут тебя."),
        ("Turkish", "Dravo’ya hoş geldin! Uzun Masa kuruldu, [FFD789]on kahraman[-] seni bekliyor."),
        ("Arabic", "مرحبًا بك في درافو! المائدة الطويلة جاهزة، [FFD789]وعشرة أبطال[-] بانتظارك."),
        ("Japanese", "ドラヴォへようこそ！長い食卓の用意ができました。[FFD789]十人の英雄[-]が待っています。"),
        ("Korean", "드라보에 오신 것을 환영합니다! 긴 식탁이 차려졌고 [FFD789]열 명의 영웅[-]이 기다립니다."),
        ("Vietnamese", "Chào mừng đến với Dravo! Bàn Dài đã bày sẵn, [FFD789]mười anh hùng[-] đang đợi bạn."),
        ("Thai", "ยินดีต้อนรับสู่ดราโว! โต๊ะยาวจัดเสร็จแล้ว [FFD789]วีรบุรุษสิบคน[-]กำลังรอคุณอยู่"),
        ("Indonesian", "Selamat datang di Dravo! Meja Panjang sudah siap, [FFD789]sepuluh pahlawan[-] menunggumu."),
        ("Polish", "Witaj w Dravo! Długi Stół nakryty, [FFD789]dziesięciu bohaterów[-] już czeka."),
        ("Dutch", "Welkom in Dravo! De Lange Tafel is gedekt, [FFD789]tien helden[-] wachten op je."),
        ("Czech", "Vítej v Dravu! Dlouhý stůl je prostřen, [FFD789]deset hrdinů[-] na tebe čeká."),
        ("Ukrainian", "Ласкаво просимо до Драво! Довгий стіл накрито, [FFD789]десять героїв[-] чекають."),
        ("Slovak", "Vitaj v Drave! Dlhý stôl je prestretý, [FFD789]desať hrdinov[-] na teba čaká."),
        ("Norwegian", "Velkommen til Dravo! Langbordet er dekket, [FFD789]ti helter[-] venter på deg."),
        ("Hungarian", "Üdvözlünk Dravóban! A Hosszú Asztal megterítve, [FFD789]tíz hős[-] vár rád."),
        ("Markup", "Open [url=guild][u][8FC4FF]the guild[-][/u][/url], [World] stays as it is, [8FE388]+12[FFA090] -3[-] back[-]."),
    ];

    /// <summary>
    /// The 28 is two margins of 20 less the one gap of 12 that the last column or row doesn't need.
    /// The 24 texts make 6 rows, so the sheet is 4 * 316 + 28 = 1292 by 6 * 130 + 28 = 808.
    /// </summary>
    [Shot("languages")]
    public static Sheet Take() => new(Columns * (CellWidth + 12) + 28, (s_texts.Length + Columns - 1) / Columns * (CellHeight + 12) + 28, Draw);

    private static void Draw(StyleKit kit)
    {
        for (int i = 0; i < s_texts.Length; i++)
        {
            Box cell = new Box(20 + i % Columns * (CellWidth + 12), 20 + i / Columns * (CellHeight + 12), CellWidth, CellHeight);
            kit.Panels.Card(cell);
            kit.Canvas.Write(s_texts[i].Name, cell.X + 12, cell.Y + 22, TextRole.Heading);
            // The paragraph fills the card from 28 to 86 and the single line from 92 to 110, of
            // 118 in all. Raising either height makes them collide or leave the card.
            TextRoom room = new TextRoom(CellWidth - 24, 58, TextOverflow.Shrink);
            kit.Canvas.Write(kit.Canvas.Lay(s_texts[i].Text, TextRole.Body with { Size = 15, Colour = Palette.Cream }, room), cell.X + 12, cell.Y + 28);
            TextRoom oneLine = new TextRoom(CellWidth - 24, 18, TextOverflow.Shrink, 1) { MostLines = 1 };
            kit.Canvas.Write(kit.Canvas.Lay(s_texts[i].Text, TextRole.Name with { Outline = 1.2f }, oneLine), cell.X + 12, cell.Bottom - 26);
        }
    }
}
