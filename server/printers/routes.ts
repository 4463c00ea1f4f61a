/*
 * Makes a virtual printer for each model, and the routes by which people watch and change them.
 * The watched page gets a description of each printer, one route gives a printed label as SVG, and
 * another applies changes. The routes work on the same printer objects that the caller gets, and
 * find them by their address.
 */
import { isRecord } from "../../app/core/records/json";
import { virtualPrinters } from "../../app/platform/virtualDevices";
import { Refusal, type Routes, textOf } from "../http/call";
import { createWatchedPage } from "../virtual/watchedPage";
import type { PrinterCondition, PrinterModel } from "./model";
import page from "./page.html?raw";
import { VirtualPrinter } from "./virtualPrinter";

/** Bytes after which a line is cut in the middle of a label: none is as short. */
const MIDDLE_OF_A_LABEL = 200;

const describe = (printer: VirtualPrinter) => {
  const { name, model, dpi, serial, address, paper } = printer.model;
  return {
    name,
    about: `${model}, ${dpi} dpi, ${paper.width} x ${paper.height} inches, ${serial}, ${address}`,
    address,
    labels: printer.labels.length,
    waiting: printer.waiting,
    mistakes: printer.mistakes,
    condition: { ...printer.condition, losesLine: printer.isAboutToLoseLine },
  };
};

/** The printers of a server, and the page on which people see and trouble them. */
export function createPrinters(models: readonly PrinterModel[]) {
  // `printers` is declared only on the next line, which itself needs `watched`. This holds as long
  // as the function isn't called before both exist.
  const watched = createWatchedPage(virtualPrinters, page, () => printers.map(describe));
  const printers = models.map((model) => new VirtualPrinter(model, watched.tellWatchers));
  const find = (address: string | undefined): VirtualPrinter => {
    const printer = printers.find(({ model }) => model.address === address);
    if (!printer) throw new Refusal(404, "No such printer");
    return printer;
  };

  const routes: Routes = {
    ...watched.routes,
    [`GET ${virtualPrinters}/label/*`]: ({ parameter }) => {
      const [address, number] = parameter.split("/");
      // Where the path ends after the address, `number` is undefined and becomes NaN, which finds
      // no label.
      const label = find(address).labels[Number(number)];
      if (!label) throw new Refusal(404, "No such label");
      return {
        headers: { "Content-Type": "image/svg+xml", "Cache-Control": "no-cache" },
        send: (response) => void response.end(label.svg),
      };
    },
    [`POST ${virtualPrinters}/set`]: ({ body }) => {
      const printer = find(textOf(body, "address"));
      // These three need steps of their own; the rest goes to `set` as it came. Changes that are
      // no record count as none.
      const { losesLine, restarts, labelsLeft, ...condition } = isRecord(body.changes) ? body.changes : {};
      if (losesLine !== undefined) printer.cutAfter(losesLine ? MIDDLE_OF_A_LABEL : Infinity);
      if (restarts) printer.restartSlowly();
      // `labelsLeft` is passed on only when it was sent: null becomes `Infinity`, and "5" becomes
      // 5.
      printer.set({
        ...(condition as Partial<PrinterCondition>),
        ...(labelsLeft !== undefined && { labelsLeft: labelsLeft === null ? Infinity : Number(labelsLeft) }),
      });
      return { body: {} };
    },
  };
  return { printers, routes };
}
