import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { pictures } from ".";
import { files } from "../files";

const getFields = () => [...document.querySelectorAll<HTMLInputElement>("input[type=file]")];

test("the field for files is in the page while people choose, where nobody else comes across it", async () => {
  // Never answered, as by a browser that doesn't tell that nothing was chosen.
  void pictures.choose({ multiple: false });
  const chosen = pictures.choose({ multiple: false });
  const [field, ...others] = getFields();
  expect([field?.checkVisibility(), others]).toEqual([false, []]);
  await userEvent.upload(field!, new File(["photo"], "photo.png"));
  const [path = ""] = await chosen;
  expect(await files.readText(path)).toBe("photo");
  expect(getFields()).toEqual([]);

  const nothing = pictures.choose({ multiple: false });
  getFields()[0]?.dispatchEvent(new Event("cancel"));
  expect(await nothing).toEqual([]);
  expect(getFields()).toEqual([]);
});
