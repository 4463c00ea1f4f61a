/*
 * Drives MentionInput in a real browser, with key presses, clicks and, for input methods, commands
 * of the DevTools protocol. Field plays the part of a form: it keeps the value and copies each
 * change to a variable of the module. The tests can thus compare two sides of one text, the names
 * in the textarea and the ids that would be stored. Offers appear after a redraw, so most checks
 * poll for them.
 */
import { useState } from "react";
import { expect, test } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { ana, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { formatMentionId } from "../notes/mentions";
import { MentionInput } from "./MentionInput";

/**
 * Shared by the tests and not reset between them. An initial text doesn't get here either, so a
 * test has to change the text before it reads this.
 */
let stored = "";
const Field = ({ initial = "" }: { readonly initial?: string }) => {
  const [value, setValue] = useState(initial);
  const change = (text: string) => {
    stored = text;
    setValue(text);
  };
  return <MentionInput label="Note" value={value} onChangeText={change} takesFocus style={{ width: 300 }} />;
};
const field = page.getByRole("textbox", { name: "Note" });
/**
 * Reads the rows at this moment without waiting, and gives an empty list when nothing is offered.
 */
const offers = () =>
  page
    .getByRole("option")
    .elements()
    .map((row) => row.textContent);
const [ANA, BEN] = [formatMentionId(ana), formatMentionId(ben)];
const draw = (initial?: string) =>
  drawScreen(<Field initial={initial} />, { answers: { people: [ana, ben] } });

test("people are offered, chosen by keyboard or finger, and taken away whole", async () => {
  draw("Ask");
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard(" @");
  await expect.poll(offers).toEqual(["Ana Ruiz", "Ben Adler"]);
  await userEvent.keyboard("{Escape}");
  await expect.poll(offers).toEqual([]);
  // Deleting the "@" makes the field forget that the offers for this place were closed. Otherwise
  // the new "@", again at index 4, would stay without offers.
  await userEvent.keyboard("{Backspace}@");
  await expect.poll(offers).toHaveLength(2);
  // The first row is chosen at the start, so one step down leads from Ana to Ben.
  await userEvent.keyboard("{ArrowDown}{Enter}");
  await expect.element(field).toHaveValue("Ask @Ben Adler ");
  // The blank after the first mention is there already, so this one is ignored.
  await userEvent.keyboard(" or @ru");
  await page.getByRole("option", { name: "Ana Ruiz" }).click();
  await userEvent.keyboard("now");
  await expect.element(field).toHaveValue("Ask @Ben Adler or @Ana Ruiz now");
  expect(stored).toBe(`Ask ${BEN} or ${ANA} now`);

  // Three presses delete "now", one the blank, and the fifth the whole mention.
  await userEvent.keyboard("{Backspace>5/}");
  await expect.element(field).toHaveValue("Ask @Ben Adler or ");
  expect(stored).toBe(`Ask ${BEN} or `);
});

test("the browser takes back and does again what was chosen and deleted", async () => {
  draw();
  await userEvent.type(field, "Ask @Ana");
  await expect.poll(offers).toEqual(["Ana Ruiz"]);
  await userEvent.keyboard("{Enter}");
  await userEvent.keyboard("{Control>}z{/Control}");
  await expect.element(field).toHaveValue("Ask @Ana");
  // Redo brings back the bare text only. The field finds the id again by looking up this text
  // among those it held when the mention was chosen.
  await userEvent.keyboard("{Control>}{Shift>}z{/Shift}{/Control}");
  await expect.element(field).toHaveValue("Ask @Ana Ruiz ");
  expect(stored).toBe(`Ask ${ANA} `);

  await userEvent.keyboard("{Backspace}{Backspace}");
  await expect.element(field).toHaveValue("Ask ");
  // The name without its blank was the text just before the mention was deleted. The field held it
  // then, because the mentions differed before and after.
  await userEvent.keyboard("{Control>}zz{/Control}");
  await expect.element(field).toHaveValue("Ask @Ana Ruiz");
  expect(stored).toBe(`Ask ${ANA}`);
});

test("letters that an input method is still putting together are left alone", async () => {
  draw(`${BEN} `);
  // Each call replaces the letters composed so far and puts the caret behind them. Nothing is
  // final until a text is inserted or the composition ends otherwise.
  const compose = (text: string) =>
    cdp().send("Input.imeSetComposition", { text, selectionStart: text.length, selectionEnd: text.length });
  await expect.element(field).toHaveFocus();
  for (const text of ["n", "ni", "你"]) await compose(text);
  await cdp().send("Input.insertText", { text: "你" });
  await expect.element(field).toHaveValue("@Ben Adler 你");
  expect(stored).toBe(`${BEN} 你`);

  // Keyboards of phones compose each word like this.
  await userEvent.keyboard(" ");
  for (const text of ["@", "@a", "@an"]) await compose(text);
  await expect.poll(offers).toEqual(["Ana Ruiz"]);
  await page.getByRole("option", { name: "Ana Ruiz" }).click();
  await expect.element(field).toHaveValue("@Ben Adler 你 @Ana Ruiz ");
  await userEvent.keyboard("x");
  await expect.element(field).toHaveValue("@Ben Adler 你 @Ana Ruiz x");
  expect(stored).toBe(`${BEN} 你 ${ANA} x`);
  // Composes over existing text, as when a keyboard corrects a word. The second mention starts at
  // 13, so 18 to 22 is "Ruiz". Changing a part of the name removes the whole mention, and only the
  // "y" is left in its place.
  const word = { text: "Rui", selectionStart: 3, selectionEnd: 3, replacementStart: 18, replacementEnd: 22 };
  await cdp().send("Input.imeSetComposition", word);
  await userEvent.keyboard("y");
  await expect.element(field).toHaveValue("@Ben Adler 你 y x");
});

test("the Enter that ends a composed word chooses nobody, also where only its code tells", async () => {
  draw();
  await userEvent.type(field, "@Ana");
  await expect.poll(offers).toEqual(["Ana Ruiz"]);
  // In Safari the word has ended before the key is heard.
  const key = { key: "Enter", code: "Enter", windowsVirtualKeyCode: 229 };
  for (const type of ["rawKeyDown", "keyUp"] as const)
    await cdp().send("Input.dispatchKeyEvent", { type, ...key });
  expect(offers()).toEqual(["Ana Ruiz"]);
  // The same key with its usual code does choose, so the code alone made the difference.
  await userEvent.keyboard("{Enter}");
  await expect.element(field).toHaveValue("@Ana Ruiz ");
});

/** As browsers do it: each text gives way to an element with another one. */
const translatePage = () => {
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  // Collected before anything is replaced, because the walker would lose its way once its current
  // node left the document.
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  for (const text of texts) {
    if (text.parentElement?.closest("textarea, [translate=no]")) continue;
    const translation = document.createElement("font");
    translation.textContent = text.data;
    text.replaceWith(translation);
  }
};

test("people are mentioned while the browser translates the page", async () => {
  draw(`Ask ${BEN} or `);
  await expect.element(field).toHaveFocus();
  // React still refers to the text nodes that were taken out here. Drawing the offers and the new
  // mention must not depend on those being in place.
  translatePage();
  await userEvent.keyboard("@ru");
  await expect.poll(offers).toEqual(["Ana Ruiz"]);
  await userEvent.keyboard("{Enter}");
  await expect.element(field).toHaveValue("Ask @Ben Adler or @Ana Ruiz ");
});

test("the marks lie on their names, wherever a line breaks", async () => {
  const text = `Ask ${ANA} or ${BEN}, who  knows\tthe walk-in cooler best. `;
  draw(`${text.repeat(5)}\n\n`);
  await expect.element(field).toBeVisible();
  const element = field.element() as HTMLTextAreaElement;
  const layer = element.nextElementSibling;
  const place = element.parentElement;
  // Tries widths from 120 to 414 in steps of 7, so that lines break at many places, also near the
  // double blank, the tab and the hyphen.
  for (let width = 120; width < 420; width += 7) {
    Object.assign(place?.style ?? {}, { width: `${width}px`, flexGrow: 0 });
    // scrollHeight is never less than the height of the element itself, so only a collapsed
    // textarea tells how high its text is. The width in both arrays makes a failure show where it
    // happened.
    element.style.height = "0";
    expect([width, element.scrollHeight]).toEqual([width, layer?.scrollHeight]);
    element.style.height = "";
  }
});
