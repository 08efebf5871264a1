import $ from 'jquery';
import { expect, test } from 'vitest';
import './Container';
import './Page';
import './more/PlaceHolder';
import './Spinner';
import { UIFactory } from './UIFactory';

test('a control shows the spinner of the page around it, until its last task is done', () => {
  const $root = $('<div>')
    .appendTo(document.body)
    .html(`
    <div data-class="Page" data-visible="true">
      <div id="wait" data-class="Spinner" data-set="tiny"></div>
      <div id="editor" data-class="Container"><p id="spinner" data-class="PlaceHolder" data-ui-selector="#wait"></p></div>
    </div>`);
  const editor = UIFactory.createControls($root)[0].ui('editor')!;
  const spinner = $root.find('#wait').iui()!;
  const isTurning = () => [spinner.getVisible(), $root.find('#wait i').length];
  expect(isTurning()).toEqual([false, 0]);
  editor.showSpinner();
  editor.showSpinner();
  editor.hideSpinner();
  expect(isTurning()).toEqual([true, 8]);
  editor.hideSpinner();
  editor.hideSpinner();
  expect(spinner.getVisible()).toBe(false);
});
