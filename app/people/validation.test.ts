/*
 * Tests the messages that each field gets for right and wrong values, and that the messages of
 * other fields stay.
 */
import { expect, test } from "vitest";
import { validateInputValue } from "./validation";

const PHONE = "Invalid phone number";
const EMAIL = "Invalid email address";

test.each([
  ["firstName", ["Ana"], ["", " ", null], "Required"],
  ["roleIds", [["cook"]], [[], null], "At least 1 must be selected"],
  [
    "phoneNumber",
    ["", "+1 (555) 010-0199", "555.010.0199", "123456789012"],
    [null, "123456789", "1234567890123", "555010019x", "()- "],
    PHONE,
  ],
  [
    "email",
    ["", null, "ana@kitchen.io", "ana.ruiz+1@a-b.example.com", '"Ana Ruiz"@example.com', "ana@[10.0.0.12]"],
    [
      "ana",
      "ana@kitchen",
      "ana@kitchen.i",
      "ana..ruiz@example.com",
      "ana ruiz@example.com",
      "a@b.io\nc@d.io",
    ],
    EMAIL,
  ],
  ["pin", ["0123"], ["012", "01234", "012a", "٠١٢٣", "", null], "Must be 4 numbers"],
])("%s: %j is right, %j is not", (field, right, wrong, message) => {
  // The roles are the one field here whose message has another key than the field itself.
  const key = field === "roleIds" ? "roles" : field;
  const others = { lastName: "Required" };
  // Right values start with a message that must go, wrong ones without the message that must come.
  for (const value of right)
    expect(validateInputValue(field, value, { ...others, [key]: message }, 4), String(value)).toEqual(others);
  for (const value of wrong)
    expect(validateInputValue(field, value, others, 4), String(value)).toEqual({ ...others, [key]: message });
});

test("a choice that is always right leaves the errors of the others", () => {
  const errors = { pin: "Must be 6 numbers" };
  // `toBe` asks for the very same object, not an equal copy.
  expect(validateInputValue("preferredLanguage", "es", errors, 6)).toBe(errors);
});
