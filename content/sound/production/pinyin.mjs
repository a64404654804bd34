// One Chinese text per line in; out, as JSON, its words as lists of [syllable, tone], everything else as text.
import { readFileSync } from 'fs'
import { pinyin, customPinyin } from 'pinyin-pro'

// Where the dictionary reads a word as nobody says it
customPinyin({ 只为了: 'zhǐ wèi le', 只为: 'zhǐ wèi', 时候: 'shí hou', 朋友: 'péng you', 先生: 'xiān sheng', 知道: 'zhī dao', 名字: 'míng zi', 晚上: 'wǎn shang', 早上: 'zǎo shang', 事情: 'shì qing', 东西: 'dōng xi', 地方: 'dì fang', 什么: 'shén me', 告诉: 'gào su', 觉得: 'jué de', 认识: 'rèn shi', 消息: 'xiāo xi', 衣服: 'yī fu', 这里: 'zhè li', 那里: 'nà li', 桌上: 'zhuō shang', 手上: 'shǒu shang', 膝上: 'xī shang' })

const words = new Intl.Segmenter('zh', { granularity: 'word' })
const lines = readFileSync(0, 'utf8').trimEnd().split('\n')
console.log(JSON.stringify(lines.map(line => {
  const heard = pinyin(line, { toneType: 'num', type: 'all', toneSandhi: true })
  let at = 0
  return [...words.segment(line)].map(({ segment }) => {
    const part = heard.slice(at, at += [...segment].length)
    return part.every(c => c.isZh) ? part.map(c => [c.pinyin.replace(/\d/, ''), +c.num]) : segment
  })
})))
