/*
 * Builds the label for a QR code: a layout of one section, column, row and item, each filling the
 * one around it, whose text comes from templateVars. fitToPaper then adapts it to the paper, which
 * may have a width alone.
 */
import { QR_CODE_ID, QR_CODE_TEMPLATE_ID } from "../../../core/equipment";
import type { Label } from "../../../labels/printing/PrintRequest";
import { fitToPaper } from "../../../labels/utilityLabels/fitToPaper";
import type { LabelSize } from "../../../peripherals/printers/labelSize";
import { ItemType } from "../../../rendering/document/ItemType";
import type { TemplateDocument } from "../../../rendering/document/template";

/** The QR code fills the label. */
const layout: TemplateDocument["layout"] = {
  order: ["section"],
  sections: { section: { order: ["column"], size: 100, padding: { top: 0, bottom: 0 } } },
  columns: { column: { order: ["row"], size: 100, padding: { left: 0, right: 0 } } },
  rows: { row: { order: ["qr"], size: 100, wrap: false, align: "Left" } },
  items: { qr: { type: ItemType.QrCode, text: "QR Code", first: false, unique: false } },
};

/**
 * The key "qr" in templateVars has to match the item's key in the layout, since that is what ties
 * the text to the drawn code.
 */
export const createQrCodeLabel = (text: string, paper: LabelSize): Label =>
  fitToPaper(
    {
      id: QR_CODE_ID,
      name: "QR",
      template: {
        id: QR_CODE_TEMPLATE_ID,
        width: paper.width,
        data: { layout, font: "Lato" },
        templateVars: { qr: { input: text, format: "QR" } },
      },
      templateVars: { fields: {} },
    },
    paper,
  );
