import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { files } from "../files";
import { documentPrinting } from "./index.web";

const printed = vi.fn<(page: Document) => void>();

beforeEach(() => {
  const real = Object.getOwnPropertyDescriptor(HTMLIFrameElement.prototype, "contentWindow");
  vi.spyOn(HTMLIFrameElement.prototype, "contentWindow", "get").mockImplementation(function (
    this: HTMLIFrameElement,
  ) {
    const page = real?.get?.call(this) as Window;
    page.print = () => printed(page.document);
    return page;
  });
});
afterEach(async () => {
  vi.restoreAllMocks();
  printed.mockClear();
  await files.remove("print-test");
});

test("prints a page without running what it brings along", async () => {
  const html = `<h5>Salt</h5><script>document.body.append("run")</script><img src="x" onerror="document.body.append('run')">`;
  await documentPrinting.printHtml({ name: "QR code", html });
  const [page] = printed.mock.lastCall ?? [];
  expect([page?.title, page?.body.querySelector("h5")?.textContent]).toEqual(["QR code", "Salt"]);
  expect(page?.body.innerText).not.toContain("run");
});

test("prints files that a browser can show, one after the other, and refuses others", async () => {
  await files.write("print-test/notes.TXT", "Crème brûlée");
  await files.write("print-test/menu.docx", "office");
  await documentPrinting.print({ name: "Notes", filePath: "print-test/notes.TXT" });
  expect(printed.mock.lastCall?.[0].body.innerText).toBe("Crème brûlée");
  await documentPrinting.print({ name: "Notes", filePath: "print-test/notes.TXT" });
  expect(document.querySelectorAll("iframe[title=Notes]")).toHaveLength(1);
  await expect(documentPrinting.print({ name: "Menu", filePath: "print-test/menu.docx" })).rejects.toThrow(
    "docx",
  );
});

test("a document that only the browser's own viewer may print opens in a tab of its own", async () => {
  const getDocument = () => {
    throw new DOMException("Permission denied", "SecurityError");
  };
  vi.spyOn(HTMLIFrameElement.prototype, "contentWindow", "get").mockReturnValue(
    Object.defineProperty({}, "document", { get: getDocument }) as Window,
  );
  const open = vi.spyOn(window, "open").mockReturnValue(window);
  // Not a PDF, for which the browser of the tests has no viewer.
  await files.write("print-test/manual.txt", "Close the drain");
  const manual = { name: "Manual", filePath: "print-test/manual.txt" };
  await documentPrinting.print(manual);
  // The tab loads it after that.
  const read = () => fetch(String(open.mock.calls[0]?.[0])).then((answer) => answer.text());
  expect(await read()).toBe("Close the drain");

  open.mockReturnValue(null);
  await expect(documentPrinting.print(manual)).rejects.toThrow("Permission denied");
  await expect(read()).rejects.toThrow();
});
