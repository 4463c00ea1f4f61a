import { afterEach, expect, it } from "vitest";
import { setTranslationTable, t } from "./translator";

afterEach(() => setTranslationTable("en", {}));

const VIEWS = { one: "1 view", other: "%{count} views" };

it("fills both kinds of placeholder, and leaves one without a value as it is", () => {
  expect(t("%{count} days, {{name}} and %{missing}", { count: 7, name: "Ana" })).toBe(
    "7 days, Ana and %{missing}",
  );
});

it("chooses the plural by the count", () => {
  expect([0, 1, 2].map((count) => t(VIEWS, { count }))).toEqual(["0 views", "1 view", "2 views"]);
});

it("shows the English text where a language lacks one", () => {
  setTranslationTable("es", {
    Cancel: "Cancelar",
    "%{count} views": { one: "1 vista", other: "%{count} vistas" },
    Close: "",
    "%{count} files": { one: "", other: "" },
  });
  expect(t("Cancel")).toBe("Cancelar");
  expect(t(VIEWS, { count: 3 })).toBe("3 vistas");
  expect(t("Save %{name}", { name: "A" })).toBe("Save A");
  expect(t("Close")).toBe("Close");
  const files = [1, 2].map((count) => t({ one: "a file", other: "%{count} files" }, { count }));
  expect(files).toEqual(["a file", "2 files"]);
});

it("puts markup around spans, and lets none in with a plain value", () => {
  const wrappers = ["<br/><b>$1</b>", '<a href="$1">$1</a>'];
  expect(t("Clock in for *%{name}* & leave **PIN**", { name: "<i>*Bo*</i>", wrappers })).toBe(
    'Clock in for <br/><b>&lt;i&gt;*Bo*&lt;/i&gt;</b> &amp; leave <a href="PIN">PIN</a>',
  );
  expect(t("%h{mark} %{name}", { mark: "<b>!</b>", name: "<i>" })).toBe("<b>!</b> &lt;i&gt;");
  expect(t("2 * 3 * %{name}", { name: "<4>" })).toBe("2 * 3 * <4>");
});
