#!/usr/bin/python3
"""Builds the titling font, DravoTitling-Bold.ttf and DravoTitling-Black.ttf: build.py [FOLDER], without one into content/fonts."""
import sys, unicodedata
from pathlib import Path
import numpy as np
from fontTools.agl import AGL2UV
from fontTools.fontBuilder import FontBuilder
from fontTools.feaLib.builder import addOpenTypeFeaturesFromString
from fontTools.ttLib import newTable
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.pens.cu2quPen import Cu2QuPen
from fontTools.pens.recordingPen import RecordingPen
from geometry import union
from letters import GLYPHS, MARKS, STYLES, CAP, SMALL

SCALE = 2                       # font units per design unit; 2000 to the em
ASC, DESC = 960, 260            # line box in design units
RHYTHM = {'Bold': 148, 'Black': 136}      # between the serifs of two upright stems
WORD_SPACE = 250
GAP = 66                        # between a letter and the accent above it
LARGER = 1.3                    # accents that would else be hard to tell apart in headings
LARGE_MARKS = set('\u0300\u0301\u0302\u0303\u0306\u0309\u030c')
LARGE_GAP = {'': 76, '.sc': 96}
STEP = 10                       # height of the bands that spacing looks at
LOW, HIGH = -200, 900


def sample(ops):
    """Points along an outline, dense enough for the spacing bands."""
    pts, cur, start = [], None, None

    def line(a, b):
        n = int(max(abs(a[0] - b[0]), abs(a[1] - b[1])) / 4) + 2
        pts.extend(zip(np.linspace(a[0], b[0], n), np.linspace(a[1], b[1], n)))
    for op, args in ops:
        if op == 'moveTo':
            start = cur = args[0]
        elif op == 'lineTo':
            line(cur, args[0]); cur = args[0]
        elif op == 'curveTo':
            a, b, c, d = (np.array(p, float) for p in (cur, *args))
            t = np.linspace(0, 1, 60)[:, None]
            pts.extend((1 - t) ** 3 * a + 3 * t * (1 - t) ** 2 * b + 3 * t * t * (1 - t) * c + t ** 3 * d)
            cur = args[-1]
        elif op == 'closePath':
            line(cur, start)
    return np.array(pts)


class Shape:
    """A finished outline with its side profiles."""
    def __init__(s, contours=None, ops=None):
        if ops is None:
            rec = RecordingPen()
            union(contours).draw(rec)
            ops = rec.value
        s.ops = ops
        p = sample(ops)
        s.x0, s.y0 = p.min(0)
        s.x1, s.y1 = p.max(0)
        n = (HIGH - LOW) // STEP
        band = np.clip(((p[:, 1] - LOW) // STEP).astype(int), 0, n - 1)
        s.left, s.right = np.full(n, np.inf), np.full(n, np.inf)
        np.minimum.at(s.left, band, p[:, 0] - s.x0)
        np.minimum.at(s.right, band, s.x1 - p[:, 0])
        s.left, s.right = blur(s.left), blur(s.right)

    def scaled(s, size):
        return s if size == 1 else Shape(ops=[(op, tuple((x * size, y * size) for x, y in a)) for op, a in s.ops])

    def shifted(s, dx):
        return [(op, tuple((x + dx, y) for x, y in a)) for op, a in s.ops]


def blur(v):
    """A point also crowds the heights just above and below it."""
    out = v.copy()
    for d in range(1, 14):
        out[d:] = np.minimum(out[d:], v[:-d] + d * STEP * .9)
        out[:-d] = np.minimum(out[:-d], v[d:] + d * STEP * .9)
    return out


SOFT = 42                       # how strongly near points count against far ones


def crowding(a, b, d):
    lo = int((max(a.y0, b.y0, -20) - LOW) // STEP)
    hi = int((min(a.y1, b.y1, CAP + 20) - LOW) // STEP)
    if hi - lo < 8:             # little in common: compare a wider belt
        m = (hi + lo) // 2
        lo, hi = m - 8, m + 8
    gap = a.right[lo:hi] + b.left[lo:hi] + d
    return np.mean(1 / (np.maximum(gap, 1) + SOFT) ** 2), gap.min()


def distance(a, b, want):
    """Distance between the extremes of two shapes at which they crowd each other as wanted."""
    lo, hi = -260, 260
    for _ in range(24):
        d = (lo + hi) / 2
        c, near = crowding(a, b, d)
        if c > want or near < 44:
            lo = d
        else:
            hi = d
    return hi


SHARED = dict(zip('АВЕКМНОРСТХІЅЈ', 'ABEKMHOPCTXISJ'))      # Cyrillic letters that look Latin
POINTS = {'period', 'comma', 'colon', 'semicolon', 'periodcentered', 'ellipsis', 'quoteright', 'quoteleft', 'quotedblright',
          'quotedblleft', 'quotesingle', 'quotedbl', 'quotesinglbase', 'quotedblbase', 'exclam', 'exclamdown',
          'guilsinglleft', 'guilsinglright', 'guillemotleft', 'guillemotright', 'hyphen', 'endash', 'emdash'}
EXTRA = 'ƠƯơưȘșȚț'
TOP = {'A': .50, 'F': .52, 'E': .52, 'L': .20, 'G': .56, 'C': .56, 'D': .46, 'J': .70, 'R': .40, 'B': .44, 'P': .46, 'Л': .5}
LOW_AT = {'A': .93, 'E': .78, 'I': .5, 'U': .55, 'O': .6}   # where an ogonek hangs


DASHES = {'hyphen', 'endash', 'emdash', 'plus', 'minus', 'multiply'}
CLOSER = 1.75                   # points stand closer than letters


def small(n):
    return n.endswith('.sc')


def label(n):
    """The name a glyph gets in the font."""
    base, dot, sc = n.partition('.')
    return (base if len(base) > 1 or base.isascii() else f'uni{ord(base):04X}') + dot + sc


def accented(shapes, marks):
    """Every wanted letter that is one of ours with marks: {character: [(part, dx, dy)]}."""
    out = {}
    chars = [chr(c) for r in ((0xC0, 0x180), (0x1EA0, 0x1EFA), (0x400, 0x460)) for c in range(*r)] + list(EXTRA)
    for ch in chars:
        d = unicodedata.normalize('NFD', ch)
        if len(d) < 2:
            continue
        sc = '.sc' if ch.islower() else ''
        up = d[0].upper()
        base = SHARED.get(up, up) + sc
        if base not in shapes or any(m + sc not in marks for m in d[1:]):
            continue
        s, key = shapes[base], base[0]
        height = SMALL if sc else CAP
        mid = s.x0 + (s.x1 - s.x0) * TOP.get(key, .5)
        parts, last = [(base, 0, 0)], None
        for m in d[1:]:
            y = height + (LARGE_GAP[sc] if m in LARGE_MARKS else GAP)
            if m in '\u0323':
                parts.append((m + sc, (s.x0 + s.x1) / 2, 0))
            elif m in '\u0327\u0326':
                if m == '\u0327' and key in 'GKLNRT' or m == '\u0326':
                    parts.append(('\u0326' + sc, (s.x0 + s.x1) / 2, 0))
                else:
                    parts.append((m + sc, (s.x0 + s.x1) / 2 + (10 if key in 'CS' else 0), 0))
            elif m == '\u0328':
                parts.append((m + sc, s.x0 + (s.x1 - s.x0) * LOW_AT.get(key, .7), 0))
            elif m == '\u031b':
                parts.append((m + sc, s.x1 - (s.x1 - s.x0) * (.10 if key == 'O' else .03), height * (.86 if key == 'O' else .97)))
            elif m == '\u030c' and key == 'L':
                parts.append(('\u0315' + sc, s.x1 - (s.x1 - s.x0) * .18, height))
            elif last in ('\u0302', '\u0306'):      # Vietnamese: the tone beside or above the first mark
                dx = {'\u0301': 128, '\u0300': -128, '\u0309': 132}.get(m, 0) * LARGER * height / CAP * (last == '\u0302')
                parts.append((m + sc, mid + dx, y + marks[last + sc].y1 * (.55 if dx else 1.2)))
            else:
                # Beside the tip of an A, not on it.
                aside = {'\u0300': -22.5, '\u0301': 22.5}.get(m, 0) * (key == 'A')
                parts.append((m + sc, mid + aside, y))
            last = m
        out[ch] = parts
    return out


def build(weight, out):
    shapes, marks = {}, {}
    for name, f in GLYPHS.items():
        shapes[name] = Shape(f(STYLES[weight, 'cap']))
        if len(name) == 1:
            shapes[name + '.sc'] = Shape(f(STYLES[weight, 'sc']))
    for name, f in MARKS.items():
        size = LARGER if name in LARGE_MARKS else 1
        marks[name] = Shape(f(STYLES[weight, 'cap'])).scaled(size)
        marks[name + '.sc'] = Shape(f(STYLES[weight, 'sc'])).scaled(size)

    # Spacing: the distance between two upright stems sets the rhythm of everything else.
    tight = RHYTHM[weight]
    want = {}
    for a in ('H', 'H.sc'):
        for b in ('H', 'H.sc'):
            d = tight if (a, b) != ('H.sc', 'H.sc') else tight * .96
            want[small(a), small(b)] = crowding(shapes[a], shapes[b], d)[0]
    for n, s in shapes.items():
        h = 'H.sc' if small(n) else 'H'
        half = (tight * .96 if small(n) else tight) / 2
        w = want[small(n), small(n)] * (CLOSER if n in POINTS else 1)
        s.lsb, s.rsb = distance(shapes[h], s, w) - half, distance(s, shapes[h], w) - half
        if n in POINTS:                      # keeps points apart from each other; kerning sets them to letters
            s.lsb, s.rsb = max(s.lsb, 42), max(s.rsb, 42)
        s.adv = s.lsb + s.x1 - s.x0 + s.rsb
        s.ops = s.shifted(s.lsb - s.x0)
        s.x1 += s.lsb - s.x0
        s.x0 = s.lsb
    kern = {}
    for a, sa in shapes.items():
        for b, sb in shapes.items():
            if small(a) and len(b) == 1 or {a, b} <= POINTS | DASHES:
                continue                     # a capital never follows a small capital; points keep their places
            w = want[small(a), small(b)] * (CLOSER if {a, b} & POINTS else 1)
            k = distance(sa, sb, w) - sa.rsb - sb.lsb
            k = max(k, -150) * (.45 if {a, b} & DASHES else .92)
            if abs(k) >= 8:
                kern[a, b] = round(k * SCALE)

    def outline(ops):
        tt = TTGlyphPen(None)
        pen = Cu2QuPen(tt, .8, reverse_direction=True)
        for op, a in ops:
            getattr(pen, op)(*[(x * SCALE, y * SCALE) for x, y in a])
        return tt.glyph()

    box = [('moveTo', ((50, 0),)), ('lineTo', ((450, 0),)), ('lineTo', ((450, CAP),)), ('lineTo', ((50, CAP),)), ('closePath', ()),
           ('moveTo', ((100, 50),)), ('lineTo', ((100, CAP - 50),)), ('lineTo', ((400, CAP - 50),)), ('lineTo', ((400, 50),)), ('closePath', ())]
    glyf = {'.notdef': outline(box), 'space': TTGlyphPen(None).glyph()}
    adv = {'.notdef': 500 * SCALE, 'space': WORD_SPACE * SCALE}
    cmap = {32: 'space', 160: 'space'}
    group = {}                               # kerning group of each plain shape
    for n, s in shapes.items():
        g = label(n)
        glyf[g], adv[g], group[n] = outline(s.ops), round(s.adv * SCALE), [g]
        ch = n[0].lower() if small(n) else n if len(n) == 1 else chr(AGL2UV[n])
        if ch != 'ẞ'.lower() or small(n):
            cmap[ord(ch)] = g
    for a, b in SHARED.items():
        cmap[ord(a)], cmap[ord(a.lower())] = b, b + '.sc'
    for n, s in marks.items():
        g = 'mark' + label(n)
        glyf[g], adv[g] = outline(s.ops), 0
    for ch, parts in accented(shapes, marks).items():
        g = f'uni{ord(ch):04X}'
        pen = TTGlyphPen(glyf)
        for n, dx, dy in parts:
            pen.addComponent(label(n) if n in shapes else 'mark' + label(n), (1, 0, 0, 1, round(dx * SCALE), round(dy * SCALE)))
        glyf[g], adv[g], cmap[ord(ch)] = pen.glyph(), round(shapes[parts[0][0]].adv * SCALE), g
        group[parts[0][0]].append(g)
    pen = TTGlyphPen(glyf)                   # Turkish: small-capital i keeps its dot, and ı is a glyph of its own
    pen.addComponent('I.sc', (1, 0, 0, 1, 0, 0))
    glyf['dotlessi.sc'], adv['dotlessi.sc'], cmap[ord('ı')] = pen.glyph(), adv['I.sc'], 'dotlessi.sc'
    pen = TTGlyphPen(glyf)
    pen.addComponent('I.sc', (1, 0, 0, 1, 0, 0))
    pen.addComponent('markuni0307.sc', (1, 0, 0, 1, round(shapes['I.sc'].adv / 2 * SCALE), round((SMALL + GAP) * SCALE)))
    glyf['idot.sc'], adv['idot.sc'] = pen.glyph(), adv['I.sc']
    group['I.sc'] += ['idot.sc', 'dotlessi.sc']

    order = list(glyf)
    fb = FontBuilder(1000 * SCALE, isTTF=True)
    fb.setupGlyphOrder(order)
    fb.setupCharacterMap(cmap)
    fb.setupGlyf(glyf)
    tab = fb.font['glyf']
    fb.setupHorizontalMetrics({n: (adv[n], getattr(tab[n], 'xMin', 0)) for n in order})
    fb.setupHorizontalHeader(ascent=ASC * SCALE, descent=-DESC * SCALE, lineGap=0)
    value = {'Bold': 700, 'Black': 800}[weight]
    style = 'Bold' if weight == 'Bold' else 'Regular'
    fb.setupNameTable({
        'copyright': 'Part of Dravo', 'familyName': 'Dravo Titling' + ('' if weight == 'Bold' else ' Black'), 'styleName': style,
        'uniqueFontIdentifier': f'Dravo Titling {weight} 1.0', 'fullName': f'Dravo Titling {weight}', 'version': 'Version 1.000',
        'psName': f'DravoTitling-{weight}', 'licenseDescription': 'Part of Dravo',
        'typographicFamily': 'Dravo Titling', 'typographicSubfamily': weight}, mac=False)
    top = max(getattr(tab[n], 'yMax', 0) for n in order)
    low = min(getattr(tab[n], 'yMin', 0) for n in order)
    fb.setupOS2(version=4, usWeightClass=value, achVendID='DRVO', fsType=0, fsSelection=(0x20 if weight == 'Bold' else 0x40) | 0x80,
                sTypoAscender=ASC * SCALE, sTypoDescender=-DESC * SCALE, sTypoLineGap=0, usWinAscent=top, usWinDescent=-low,
                sCapHeight=CAP * SCALE, sxHeight=SMALL * SCALE)
    fb.font['OS/2'].recalcUnicodeRanges(fb.font)
    fb.font['OS/2'].recalcAvgCharWidth(fb.font)
    fb.font['head'].macStyle = 1 if weight == 'Bold' else 0
    fb.font['head'].fontRevision = 1.0
    fb.font['head'].created = fb.font['head'].modified = 3870000000     # fixed, so that builds repeat exactly
    fb.font.recalcTimestamp = False
    fb.setupPost(underlinePosition=-120 * SCALE, underlineThickness=50 * SCALE)
    gasp = fb.font['gasp'] = newTable('gasp')
    gasp.version, gasp.gaspRange = 1, {0xFFFF: 0x000A}                  # smooth, never grid-fitted

    ids = {n: i for i, n in enumerate(group)}
    fea = ['languagesystem DFLT dflt;', 'languagesystem latn dflt;', 'languagesystem latn TRK;', 'languagesystem cyrl dflt;',
           'feature locl { script latn; language TRK; sub I.sc by idot.sc; } locl;']
    fea += [f'@k{ids[n]} = [{" ".join(g)}];' for n, g in group.items()]
    fea += ['feature kern {'] + [f'  pos @k{ids[a]} @k{ids[b]} {k};' for (a, b), k in kern.items()] + ['} kern;']
    addOpenTypeFeaturesFromString(fb.font, '\n'.join(fea))
    path = f'{out}/DravoTitling-{weight}.ttf'
    fb.save(path)
    print(path, len(order), 'glyphs', len(cmap), 'characters', len(kern), 'kerned pairs of groups')


if __name__ == '__main__':
    for w in ('Bold', 'Black'):
        build(w, sys.argv[1] if len(sys.argv) > 1 else Path(__file__).resolve().parents[2] / 'content/fonts')
