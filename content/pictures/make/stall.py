"""Daniel's stall on the market: Epilogue/stall.svg. Run: python3 content/pictures/make/stall.py"""
import pathlib
from city import save, snowy

houses, air = snowy(1280, 60, 1, .16, 11)
save(pathlib.Path(__file__).parent.parent / "Epilogue/stall.svg", [
    '<path fill="url(#sky)" d="M0 0h2560v1080H0z"/>', *houses, '<path fill="url(#foot)" d="M0 560h2560v260H0z"/>',
    '''  <path fill="url(#snow)" d="M0 800c500-30 2060-30 2560 0v280H0z"/><path fill="#E6EEF9" opacity=".6" d="M0 800c500-30 2060-30 2560 0v5c-500-30-2060-30-2560 0z"/><path fill="url(#spill)" d="M0 780h2560v300H0z"/>
  <!-- the stall -->
  <path fill="url(#inside)" d="M760 260h1040v560H760z"/><path fill="#2A1812" d="M740 220h26v760h-26zM1794 220h26v760h-26z"/>
  <path fill="#5A3420" d="M770 420h1020v14H770z"/><g transform="translate(0 420) scale(1)"><use xlink:href="#plain" transform="translate(850 0) scale(.62)"/><use xlink:href="#plain" transform="translate(970 0) scale(.62)"/><use xlink:href="#plain" transform="translate(1090 0) scale(.62)"/><use xlink:href="#plain" transform="translate(1500 0) scale(.62)"/><use xlink:href="#plain" transform="translate(1620 0) scale(.62)"/><use xlink:href="#plain" transform="translate(1730 0) scale(.62)"/></g>
  <use xlink:href="figure:daniel" face="quarter" clothes="coat navy" mouth="smile" eyes="smile" light="-1 -.4" rim="10" glow="#FFE0A0" near="200 -840 rest" far="-280 -1190 open 250" transform="translate(1330 1270) scale(.56)"/>
  <path fill="url(#wood)" d="M700 760h1160v320H700z"/><path fill="#C08A58" d="M680 744h1200v22H680z"/><path fill="#3A2016" d="M900 780v300M1120 780v300M1340 780v300M1560 780v300" stroke="#3A2016" stroke-width="4"/>
  <use xlink:href="#plain" transform="translate(800 746)"/><use xlink:href="#plain" transform="translate(940 746)"/><use xlink:href="#plain" transform="translate(1560 746)"/><use xlink:href="#plain" transform="translate(1700 746)"/>
  <!-- the awning with its snow -->
  <path fill="#A0463A" d="M690 240l90-110h1000l90 110v40H690z"/><path fill="#E6D6BC" d="M808 130h110l-40 110v40H760v-40zM1028 130h110l-14 110v40h-118v-40zM1250 130h110l12 110v40h-118v-40zM1470 130h110l36 110v40h-118v-40zM1690 130h86l86 110v40h-118v-40z"/><path fill="#EEF2F8" d="M774 132c60-30 950-30 1012 0l14 18c-30 10-60-4-100 2s-90 14-140 2-110-2-160 0-100 12-150 2-100-4-160 0-90 10-140 0-80 4-120 2-50-4-82-8z"/>
  <!-- an old lady, who would rather not know -->
  <use xlink:href="figure:127" pose="behind" clothes="coat plum" hat="scarf" light=".4 -1" rim="12" glow="#FFE0A0" transform="translate(1010 1330) scale(.56)"/>
  <path fill="url(#pool)" d="M0 0h2560v1080H0z"/>'''], air + '''
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#0C1428"/><stop offset=".7" stop-color="#2E4468"/><stop offset="1" stop-color="#54688A"/></linearGradient>
<linearGradient id="snow" x2="0" y2="1"><stop offset="0" stop-color="#A8B8CE"/><stop offset="1" stop-color="#3E5070"/></linearGradient>
<linearGradient id="inside" x2="0" y2="1"><stop offset="0" stop-color="#7A4628"/><stop offset="1" stop-color="#4A2A1C"/></linearGradient>
<linearGradient id="wood" x2="0" y2="1"><stop offset="0" stop-color="#B07A4C"/><stop offset=".1" stop-color="#80502F"/><stop offset="1" stop-color="#2E1A12"/></linearGradient>
<radialGradient id="bulb" cx=".42" cy=".36" r=".7"><stop offset="0" stop-color="#FFFBE6"/><stop offset=".5" stop-color="#FFE08E"/><stop offset="1" stop-color="#F0A640"/></radialGradient>
<radialGradient id="round"><stop offset="0" stop-color="#FFC65E" stop-opacity=".7"/><stop offset=".4" stop-color="#FFB040" stop-opacity=".2"/><stop offset="1" stop-color="#FFA030" stop-opacity="0"/></radialGradient>
<radialGradient id="pool" gradientUnits="userSpaceOnUse" cx="1280" cy="560" r="1050"><stop offset="0" stop-color="#FFC870" stop-opacity=".42"/><stop offset=".45" stop-color="#F0A04A" stop-opacity=".14"/><stop offset="1" stop-color="#F0A04A" stop-opacity="0"/></radialGradient>
<g id="plain"><circle cy="-70" r="150" fill="url(#round)"/><path fill="#8A6437" d="M-30 0L-22-16h44L30 0z"/><circle cy="-66" r="52" fill="url(#bulb)"/><path fill="#8A6437" d="M-14-122h28v10h-28z"/></g>
<linearGradient id="foot" x2="0" y2="1"><stop offset="0" stop-color="#16233A" stop-opacity="0"/><stop offset="1" stop-color="#16233A" stop-opacity=".9"/></linearGradient>
<radialGradient id="spill" gradientUnits="userSpaceOnUse" cx="1280" cy="3200" r="1150" gradientTransform="scale(1 .3)"><stop offset="0" stop-color="#FFD08A" stop-opacity=".9"/><stop offset=".5" stop-color="#FFB860" stop-opacity=".35"/><stop offset="1" stop-color="#FFB050" stop-opacity="0"/></radialGradient>''', "Daniel has a stall now. They have no faces; one turns them on and off.")
