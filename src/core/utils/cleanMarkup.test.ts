import { expect, test } from 'vitest';
import { cleanMarkup } from './cleanMarkup';

test.each([
  ['emphasis and line breaks stay', 'a<br><b>b</b> &lt;c&gt;', 'a<br><b>b</b> &lt;c&gt;'],
  ['scripts go', 'a<script>b()</script><svg><script>c()</script></svg>', 'a'],
  ['handlers go', '<b onclick="a()">b</b><img src="x" onerror="c()">', '<b>b</b><img>'],
  [
    'nothing looks or is found like the own page',
    '<p id="a" class="b" data-class="Button" style="position:fixed">c</p><style>p{}</style><input value="d">',
    '<p>c</p>',
  ],
  [
    'a page opens outside',
    '<a href="https://a.example" target="_self">b</a>',
    '<a href="https://a.example" target="_blank" rel="noreferrer">b</a>',
  ],
  ['a number can be dialled', '<a href="tel:112">b</a>', '<a href="tel:112">b</a>'],
  ['other addresses go', '<a href="javascript:a()">b</a>', '<a>b</a>'],
  ['also those within the application', '<a href="?login=a">b</a>', '<a>b</a>'],
])('%s', (_, markup, clean) => {
  const element = document.createElement('div');
  element.append(cleanMarkup(markup));
  expect(element.innerHTML).toBe(clean);
});
