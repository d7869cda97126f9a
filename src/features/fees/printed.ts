/*
 * Builds the HTML text of a printed page. `officePaper` puts the content into a whole document
 * that carries its own styles, and `paperTotal` makes one line of sums for it. The content has to
 * use the class names of `STYLE`, as the page links to no other style sheet.
 */
import { html, type Html } from '@/client/html';

/**
 * `.facts td` and `td:last-child` weigh the same in CSS, so the later one wins. Were the facts
 * moved above the general rules, their last column would be right-aligned and would not wrap.
 */
const STYLE = html`<style>
  /* Of the page, not the text, so that a second page has them, too. */
  @page {
    margin: 32px;
  }
  body {
    font:
      13px/1.45 system-ui,
      sans-serif;
    color: #16201b;
    margin: 0;
  }
  h1 {
    font-size: 22px;
    margin: 0 0 4px;
  }
  .grey {
    color: #66736c;
  }
  table {
    width: 100%;
    border-collapse: collapse;
    margin: 20px 0;
  }
  tr {
    break-inside: avoid;
  }
  th,
  td {
    text-align: left;
    padding: 7px 8px 7px 0;
    border-bottom: 1px solid #dfe4e1;
    vertical-align: top;
  }
  th:last-child,
  td:last-child {
    text-align: right;
    padding-right: 0;
    white-space: nowrap;
  }
  .facts td {
    border: 0;
    padding: 3px 8px 3px 0;
    text-align: left;
    white-space: normal;
  }
  .facts td:first-child {
    width: 120px;
    color: #66736c;
  }
  .total {
    display: flex;
    justify-content: space-between;
    font-size: 14px;
    padding: 4px 0;
  }
  .total.last {
    font-size: 16px;
    font-weight: 700;
    border-top: 2px solid #16201b;
    margin-top: 6px;
    padding-top: 8px;
  }
  .small {
    font-size: 11px;
    color: #66736c;
  }
</style>`;

/** A page for the printer, in the look of the office's papers. */
export const officePaper = (content: Html) =>
  html`<!doctype html>
    <html>
      <head>
        <meta charset="utf-8" />
        ${STYLE}
      </head>
      <body>
        ${content}
      </body>
    </html>`.toString();

/**
 * The last line needs both classes: `total` lays it out, and `last` only changes its size and
 * weight and draws the line above it.
 */
export const paperTotal = (label: string, amount: string, isLast: boolean) =>
  html`<div class="${isLast ? 'total last' : 'total'}"><span>${label}</span><span>${amount}</span></div>`;
