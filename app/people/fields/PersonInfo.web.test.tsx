import { useState } from "react";
import { beforeEach, expect, test } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { drawScreen } from "../../testing/screen";
import { type InputConfig, PersonInfo, PersonInputType, type PersonValue } from "./PersonInfo";

const roles = ["server", "Cook", "Manager"].map((name) => ({ id: name, name }));
const carriers = ["northline", "Southern", "Bluebird"].map((name) => ({ id: name, displayName: name }));

/** Draws the form. The returned function gives its current values. */
const draw = (initial: PersonValue, options: Pick<InputConfig, "readonly" | "error"> = {}) => {
  let person = initial;
  const Form = () => {
    const [, draw] = useState({});
    const change = (field: keyof PersonValue) => (value: string | readonly string[]) => {
      person = { ...person, [field]: value };
      draw({});
    };
    const { Email, MobileCarrier, Pin, PreferredLanguage, Roles } = PersonInputType;
    return (
      <PersonInfo
        person={person}
        inputConfig={[
          { ...options, input: Pin, onChange: change("pin") },
          { ...options, input: PreferredLanguage, onChange: change("preferredLanguage") },
          { ...options, input: Roles, onChange: change("roleIds"), data: roles },
          { ...options, input: MobileCarrier, onChange: change("mobileCarrierId"), data: carriers },
          { ...options, input: Email, onChange: change("email"), isVisible: false },
        ]}
      />
    );
  };
  drawScreen(<Form />);
  return () => person;
};

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

beforeEach(() => page.viewport(390, 844));

const pin = page.getByRole("textbox", { name: "PIN", exact: true });

test("a PIN takes digits alone, no more than it has, and is hidden until somebody wants to read it", async () => {
  const getPerson = draw({ pin: "" });
  await pin.click();
  await userEvent.keyboard("0a1-234");
  expect(getPerson().pin).toBe("0123");
  await expect.element(pin).toHaveValue("••••");
  // Browsers offer to keep a password, and show it to whoever comes next.
  await expect.element(pin).not.toHaveAttribute("type", "password");
  await press("Show PIN");
  await expect.element(pin).toHaveValue("0123");
});

test.each([
  ["a digit is replaced", "{ArrowLeft}{ArrowLeft}{Backspace}9x", "1934"],
  ["digits are deleted from the front", "{Home}{Delete}{Delete}5", "534"],
  ["some are written over", "{Home}{Shift>}{ArrowRight}{ArrowRight}{/Shift}7", "734"],
  ["all are written over", "{Control>}a{/Control}56", "56"],
  ["what was deleted is wanted back", "{ArrowLeft}{Backspace}{Control>}z{/Control}", "124"],
  ["the digits are Arabic", "{Backspace}٩", "1239"],
])("a hidden PIN is what was typed when %s", async (_, keys, expected) => {
  const getPerson = draw({ pin: "1234" });
  await pin.click();
  await userEvent.keyboard(`{End}${keys}`);
  expect(getPerson().pin).toBe(expected);
  await expect.element(pin).toHaveValue("•".repeat(expected.length));
});

test("a hidden PIN takes the digits of a Japanese keyboard once, while it still composes them", async () => {
  const getPerson = draw({ pin: "9" });
  await pin.click();
  for (const text of ["１", "１２"])
    await cdp().send("Input.imeSetComposition", {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  await cdp().send("Input.insertText", { text: "１２" });
  await userEvent.keyboard("3");
  expect(getPerson().pin).toBe("9123");
  await expect.element(pin).toHaveValue("••••");
});

test("choices are made in drawers, from what is offered", async () => {
  const getPerson = draw({ roleIds: [], mobileCarrierId: "northline" });
  await press("View Preferred Language: English");
  await page.getByRole("radio", { name: /Español/ }).click();
  await press("View Roles: None");
  await page.getByRole("checkbox", { name: "server" }).click();
  await page.getByRole("checkbox", { name: "Cook" }).click();
  await press("Close");
  await press("View Phone Carrier: northline");
  for (const [at, name] of ["northline", "Bluebird", "Southern"].entries())
    await expect.element(page.getByRole("radio").nth(at)).toHaveAccessibleName(name);
  await page.getByRole("radio", { name: "Southern" }).click();
  await expect.element(page.getByRole("button", { name: "View Phone Carrier: Southern" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "View Roles: server, Cook" })).toBeVisible();
  expect(getPerson()).toEqual({
    preferredLanguage: "es",
    roleIds: ["server", "Cook"],
    mobileCarrierId: "Southern",
  });
});

test("a record that is only for reading has nothing to press, and one that is wrong says so", async () => {
  draw({ roleIds: ["gone"], pin: "1234" }, { readonly: true, error: "Required" });
  await expect.element(pin).toHaveAccessibleDescription("Required");
  await expect.element(pin).toHaveAttribute("readonly");
  await expect.element(page.getByText("Phone Carrier")).toBeVisible();
  await expect.element(page.getByRole("button", { name: /^View/ })).not.toBeInTheDocument();
  await expect.element(page.getByText("Email")).not.toBeInTheDocument();
  expect(page.getByRole("alert").elements()).toHaveLength(4);
});
