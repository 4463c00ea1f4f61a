import { getId, toGlobalId } from "../../../core/globalId";
import { t } from "../../../core/translator";
import { inLabelLanguage } from "../../../rendering/fonts/inLabelLanguage";
import { PRODUCT_NAME_KEY, RenderContext } from "../../../rendering/values/RenderContext";
import type { AnyPrinter } from "../../printing/choosePrinters";
import type { AtPrintTimeInput, FlowLabel } from "./inputs";

export interface Product {
  /** A global id. */
  readonly id: string;
  readonly name?: string | null;
  readonly isActive?: boolean | null;
  readonly productVariables?:
    | readonly {
        readonly key?: string | null;
        readonly value?: string | null;
      }[]
    | null;
}

/** The weight of a product's container. */
export interface Tare {
  readonly value: number;
  readonly unit: string;
  /** The number of decimal places. */
  readonly precision: number;
}

/** The state of the flow while it is open. */
export interface AtPrintTimeState {
  /** The labels with everything that was entered so far, ready for printing. */
  readonly labels: readonly FlowLabel[];
  readonly config: {
    /** Labels print by themselves, one after the other, until somebody closes the flow. */
    readonly autoPrint: boolean;
    /** People may change what the labels state about their product. */
    readonly allowAtPrintTimeProductEdits: boolean;
    /** The typed number of copies. */
    readonly quantity: number | string;
  };
  /** The order in which inputs are listed and visited. */
  readonly inputOrder: readonly string[];
  /** All inputs but those for the variables of a product. */
  readonly inputs: Readonly<Record<string, AtPrintTimeInput>>;
  readonly activeInputId?: string;
  readonly printConfig: {
    readonly printersForLabelSize: readonly AnyPrinter[];
    readonly selectedPrinter?: AnyPrinter;
    /** The sizes of all labels. */
    readonly labelSizes: readonly string[];
  };
  /** The products that labels had at first or got since, by their database ids. */
  readonly products: Readonly<Record<string, Product>>;
  readonly renderContextConfig: {
    /** Variables of the shared product, with people's changes. The keys are the names in formulas. */
    readonly renderContextVariables: Readonly<Record<string, unknown>>;
  };
  readonly weightScale: {
    /** The weight of the container as somebody has weighed it. Without it, that of the label counts. */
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

/** Stands for something that isn't a product of the location. It has no variables until somebody enters them. */
export const getCustomProduct = (): Product => ({
  id: toGlobalId("Product", CUSTOM_PRODUCT_ID),
  name: inLabelLanguage(() => t("Custom")),
  productVariables: [],
});

/** The variables of a product, as formulas find them. */
export const getProductVariables = (product: Product): Readonly<Record<string, unknown>> => ({
  ...Object.fromEntries(
    (product.productVariables ?? []).map(({ key, value }) => [RenderContext.transformKey(key ?? ""), value]),
  ),
  [RenderContext.transformKey(PRODUCT_NAME_KEY)]: product.name,
});

/** The product that labels share, apart from those that keep their own. */
export function findSharedProduct({
  labels,
  products,
}: Pick<AtPrintTimeState, "labels" | "products">): Product | undefined {
  const sharing = labels.filter(({ keepsProduct }) => !keepsProduct);
  const ids = new Set(sharing.map(({ product }) => getId(product?.id)));
  const [id] = ids;
  return ids.size === 1 && id ? products[id] : undefined;
}

/** Whether a label says what people change of that product. One that keeps its own may have the same. */
export const hasSharedProduct = (
  { keepsProduct, product }: FlowLabel,
  state: Pick<AtPrintTimeState, "labels" | "products">,
): boolean => !keepsProduct || getId(product?.id) === getId(findSharedProduct(state)?.id);
