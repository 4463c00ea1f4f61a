import { getId, toGlobalId } from "../../../core/globalId";
import { t } from "../../../core/translator";
import { PRODUCT_NAME_KEY, RenderContext } from "../../../rendering/values/RenderContext";
import type { AnyPrinter } from "../../printing/choosePrinters";
import type { AtPrintTimeInput, FlowLabel } from "./inputs";

export interface Product {
  /** Global. */
  readonly id: string;
  readonly name?: string | null;
  readonly productVariables?:
    | readonly {
        readonly key?: string | null;
        readonly value?: string | null;
      }[]
    | null;
}

/** What the container of a product weighs. */
export interface Tare {
  readonly value: number;
  readonly unit: string;
  /** Decimal places. */
  readonly precision: number;
}

/** All that the flow knows while it is open. */
export interface AtPrintTimeState {
  /** With what was entered so far: they can be printed as they are. */
  readonly labels: readonly FlowLabel[];
  readonly config: {
    /** Each print leads to the next one, until somebody closes the flow. */
    readonly autoPrint: boolean;
    /** People may change what a product says about itself. */
    readonly allowAtPrintTimeProductEdits: boolean;
    /** As typed, or 1. */
    readonly quantity: number | string;
  };
  /** In which inputs are listed and visited. */
  readonly inputOrder: readonly string[];
  /** All but the variables of a product. */
  readonly inputs: Readonly<Record<string, AtPrintTimeInput>>;
  readonly activeInputId?: string;
  readonly printConfig: {
    readonly printersForLabelSize: readonly AnyPrinter[];
    readonly selectedPrinter?: AnyPrinter;
    /** Of all the labels. */
    readonly labelSizes: readonly string[];
  };
  /** Those that the labels had or got, by their database ids. */
  readonly products: Readonly<Record<string, Product>>;
  readonly renderContextConfig: {
    /** Of the product that all labels have, with what people changed. By the names that formulas have for them. */
    readonly renderContextVariables: Readonly<Record<string, unknown>>;
  };
  readonly weightScale: {
    /** As somebody has weighed it. Until then that of the label counts. */
    readonly scaleTare?: Tare;
  };
}

export const initialState: AtPrintTimeState = {
  labels: [],
  config: {
    autoPrint: false,
    allowAtPrintTimeProductEdits: false,
    quantity: 1,
  },
  inputOrder: [],
  inputs: {},
  printConfig: { printersForLabelSize: [], labelSizes: [] },
  products: {},
  renderContextConfig: { renderContextVariables: {} },
  weightScale: {},
};

const CUSTOM_PRODUCT_ID = "CUSTOM";

/** For what is no product of the location: it says nothing about itself until somebody enters it. */
export const getCustomProduct = (): Product => ({
  id: toGlobalId("Product", CUSTOM_PRODUCT_ID),
  name: t("Custom"),
  productVariables: [],
});

/** What formulas find of a product. */
export const getProductVariables = (product: Product): Readonly<Record<string, unknown>> => ({
  ...Object.fromEntries(
    (product.productVariables ?? []).map(({ key, value }) => [RenderContext.transformKey(key ?? ""), value]),
  ),
  [RenderContext.transformKey(PRODUCT_NAME_KEY)]: product.name,
});

/** The one that all labels have. */
export function findSharedProduct({ labels, products }: AtPrintTimeState): Product | undefined {
  const ids = new Set(labels.map(({ product }) => getId(product?.id)));
  const [id] = ids;
  return ids.size === 1 && id ? products[id] : undefined;
}
