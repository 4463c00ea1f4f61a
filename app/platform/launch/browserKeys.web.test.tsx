import { createElement, useRef } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { Pressable, Text, TextInput, View, type ViewInstance } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { leaveKeysToBrowser } from "./browserKeys.web";

leaveKeysToBrowser();

/** Draws a pad that hears keys. "Print" gives the focus to "Next", as a pad does that closes. */
const drawPad = () => {
  const heard: string[] = [];
  const Pad = () => {
    const next = useRef<ViewInstance>(null);
    const print = () => {
      heard.push("printed");
      next.current?.focus();
    };
    return (
      <View onKeyDown={({ nativeEvent }) => void heard.push(nativeEvent.key)}>
        <Pressable role="button" onPress={print}>
          <Text>Print</Text>
        </Pressable>
        <Pressable ref={next} role="button" onPress={() => heard.push("next")}>
          <Text>Next</Text>
        </Pressable>
        <Pressable role="menuitem" onPress={() => heard.push("chosen")}>
          <Text>Choose</Text>
        </Pressable>
        <TextInput aria-label="Invoice" />
        <TextInput aria-label="Note" multiline />
      </View>
    );
  };
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  onTestFinished(() => {
    root.unmount();
    place.remove();
  });
  flushSync(() => root.render(createElement(Pad)));
  return heard;
};

const focus = (name: string, role: "button" | "menuitem" = "button") =>
  (page.getByRole(role, { name }).element() as HTMLElement).focus();
const invoice = page.getByRole("textbox", { name: "Invoice" });
const note = page.getByRole("textbox", { name: "Note" });

test("keys with Ctrl or Cmd are the browser's, and those that write letters are heard", async () => {
  const heard = drawPad();
  const copied = vi.fn();
  document.addEventListener("copy", copied, { once: true });
  for (const [name, role] of [["Next"], ["Choose", "menuitem"]] as const) {
    focus(name, role);
    await userEvent.keyboard("{Control>}1-c{Enter} {/Control}{Meta>}2{Enter} {/Meta}");
  }
  expect(heard.filter((key) => key !== "Control" && key !== "Meta")).toEqual([]);
  expect(copied).toHaveBeenCalledOnce();

  // A Mac's Option is Alt, and AltGr is Ctrl and Alt.
  await userEvent.keyboard("1{Control>}{Alt>}2{/Alt}{/Control}{Alt>}3{/Alt}");
  expect(heard.filter((key) => key.length === 1)).toEqual(["1", "2", "3"]);
});

test("a held Enter presses once, whatever gets the focus, and other held keys go on", async () => {
  const heard = drawPad();
  focus("Print");
  await userEvent.keyboard("{Enter>5/}");
  expect(heard).toEqual(["printed"]);
  await userEvent.keyboard("{Enter}{Enter}");
  expect(heard).toEqual(["printed", "next", "next"]);
  await userEvent.keyboard("{Backspace>3/}");
  expect(heard.slice(3)).toEqual(["Backspace", "Backspace", "Backspace"]);
  await userEvent.click(note);
  await userEvent.keyboard("a{Enter>3/}b");
  await expect.element(note).toHaveValue("a\n\n\nb");
});

test("the browser takes back what was typed where somebody is, and nothing elsewhere", async () => {
  drawPad();
  await userEvent.click(invoice);
  await userEvent.keyboard("4711");
  focus("Next");
  await userEvent.keyboard("{Control>}z{/Control}");
  await userEvent.click(note);
  await userEvent.keyboard("{Control>}z{/Control}");
  await expect.element(invoice).toHaveValue("4711");
  await userEvent.click(invoice);
  await userEvent.keyboard("{Control>}z{/Control}");
  await expect.element(invoice).toHaveValue("");
  focus("Next");
  await userEvent.keyboard("{Control>}{Shift>}z{/Shift}{/Control}");
  await expect.element(invoice).toHaveValue("");
});
