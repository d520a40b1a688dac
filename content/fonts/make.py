#!/usr/bin/env python3
"""Makes this folder's fonts out of complete ones: python3 make.py FOLDER...

The folders are searched for the sources. Needs fontTools (Debian: python3-fonttools). Only to be run when a character
is missing: the build doesn't need it.
"""

import pathlib
import sys

from fontTools import subset

# Everything but ligatures, small capitals and the like: carets and counts of letters fit every letter then.
FEATURES = "--layout-features=kern,ccmp,locl,mark,mkmk,calt"
LATIN_GREEK_CYRILLIC = "U+0020-058F,U+1E00-1FFF,U+2000-206F,U+20A0-20C0,U+2100-214F,U+2190-2193,U+2212,U+FFFD"


def codec(name):
    """The characters of a national standard."""
    for lead in range(0xA1, 0xFF):
        for trail in range(0x40, 0xFF):
            try:
                text = bytes((lead, trail)).decode(name)
            except UnicodeDecodeError:
                continue
            if len(text) == 1 and ord(text) >= 0x2010:
                yield ord(text)


def chinese_japanese_korean():
    characters = {c for name in ("gb2312", "big5", "euc_jp", "euc_kr") for c in codec(name)}
    for first, last in ((0x3000, 0x30FF), (0x3130, 0x318F), (0x31F0, 0x31FF), (0xAC00, 0xD7A3), (0xFF00, 0xFFEF)):
        characters.update(range(first, last + 1))
    return ",".join(f"{c:X}" for c in sorted(characters) if not 0xE000 <= c < 0xF900)


FONTS = (
    # result, source, characters, further options
    ("SofiaSansExtraCondensed-BlackItalic.ttf", "SofiaSansExtraCondensed_900Black_Italic.ttf", "*", []),
    ("SofiaSans-Medium.ttf", "SofiaSans_500Medium.ttf", "*", []),
    ("SofiaSans-ExtraBold.ttf", "SofiaSans_800ExtraBold.ttf", "*", []),
    ("NotoSans-ExtraCondensedBlackItalic.ttf", "NotoSans-ExtraCondensedBlackItalic.ttf", LATIN_GREEK_CYRILLIC, []),
    ("NotoSans-SemiCondensedMedium.ttf", "NotoSans-SemiCondensedMedium.ttf", LATIN_GREEK_CYRILLIC, []),
    ("NotoSans-SemiCondensedExtraBold.ttf", "NotoSans-SemiCondensedExtraBold.ttf", LATIN_GREEK_CYRILLIC, []),
    # The third font of the collection prefers the forms of simplified Chinese.
    ("NotoSansCJKsc-Bold.otf", "NotoSansCJK-Bold.ttc", chinese_japanese_korean(),
     ["--font-number=2", "--layout-features=", "--drop-tables+=VORG,vhea,vmtx,BASE"]),
)

here = pathlib.Path(__file__).parent
for result, source, characters, options in FONTS:
    path = next(path for folder in sys.argv[1:] for path in pathlib.Path(folder).rglob(source))
    subset.main([
        str(path), f"--unicodes={characters}", FEATURES, "--no-hinting", "--notdef-outline",
        "--name-IDs=0,1,2,3,4,5,6,7,11,13,14", "--name-languages=0x409", f"--output-file={here / result}", *options])
