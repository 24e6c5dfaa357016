// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { announceHtml } from './announceHtml'

/**
 * Reads the fragment back as HTML, so plain text appears escaped.
 */
const shown = (content: string | null) => {
  const box = document.createElement('div')
  box.append(announceHtml(content))
  return box.innerHTML
}

// A "<" before a blank starts no tag, so the first text keeps it. A forbidden table loses its tags
// but not its content, whereas a script loses both. Attributes depend on the element: href holds
// on a link and is dropped from a paragraph.
it.each([
  [null, ''],
  ['1 < 2 & 3\n好', '1 &lt; 2 &amp; 3<br>好'],
  ['<p>好<script>alert(1)</script></p>', '<p>好</p>'],
  ['<table><thead><tr><td>价<b>目</b></td></tr></thead></table>', '价<b>目</b>'],
  ['<p class="x" style="color:red" data-a="1" aria-label="x" onclick="x()">好</p>', '<p>好</p>'],
  ['<a href="https://a.example/x">a</a>', '<a href="https://a.example/x">a</a>'],
  ['<a href="javascript:alert(1)" src="https://a.example/">a</a>', '<a>a</a>'],
  ['<img src="data:image/png;base64,AA" alt="图">', '<img alt="图">'],
  ['<img src="http://a.example/a.png" onerror="x()">', '<img src="http://a.example/a.png">'],
  ['<p href="https://a.example/">a</p>', '<p>a</p>']
])('%s', (content, html) => expect(shown(content)).toBe(html))
