import type { RadioOption, RadioSection } from "../components/RadioButtons";
import { t } from "../core/translator";
import { compareLabelSizes, getLabelSize, parseLabelSize } from "../peripherals/printers/labelSize";
import type { LabelSizeEntry } from "../peripherals/state/printerLabelSizes";

/** The most common sizes of labels. */
export const commonLabelSizes = ["1x1", "2x1", "2x2", "2x4", "2x6"] as const;

export const CUSTOM_LABEL_SIZE = "custom";

/** A size such as "2x1" as people read it. */
export const getLabelSizeDisplay = (labelSize?: string | null): string =>
  (labelSize ?? "").split("x").join(" x ");

/** The choice of what a printer holds: labels of a size, or a certain stock. */
interface LabelChoice {
  readonly labelSize?: string | null;
  /** The id of the stock. */
  readonly mediaProfile?: string | null;
}

interface KnownLabels {
  readonly profiles: readonly LabelSizeEntry[];
  readonly virtual: readonly LabelSizeEntry[];
}

const sizeOf = ({ width, height }: LabelSizeEntry): string => getLabelSize(width, height);

interface SizeRow {
  /** The text of a size. */
  readonly value: string;
}

/** Sorts sizes as numbers: 2x6 comes before 2x10. */
const sortByLabelSize = (one: SizeRow, other: SizeRow): number =>
  compareLabelSizes(parseLabelSize(one.value) ?? { width: 0 }, parseLabelSize(other.value) ?? { width: 0 });

/** The sizes of the labels, and the present one, which no label may have. */
export const getSizeRows = (sizes: readonly LabelSizeEntry[], labelSize?: string | null) =>
  [...new Set([...sizes.map(sizeOf), ...(labelSize ? [labelSize] : [])])]
    .map((size) => ({ value: size, label: size }))
    .toSorted(sortByLabelSize);

const buildVirtualSectionData = (
  { virtual }: KnownLabels,
  labelSize?: string | null,
): readonly RadioOption<string>[] => [
  ...getSizeRows(virtual, labelSize),
  { value: CUSTOM_LABEL_SIZE, label: t("Custom") },
];

/** The stocks and sizes to choose from. If there are no stocks, the list has only sizes. */
export const buildLabelSizeSections = (
  known: KnownLabels,
  labelSize?: string | null,
): readonly RadioSection<string>[] => {
  const sizes = buildVirtualSectionData(known, labelSize);
  const profiles = known.profiles.flatMap((profile) =>
    profile.id ? [{ value: profile.id, label: profile.label ?? "", details: sizeOf(profile) }] : [],
  );
  if (profiles.length === 0) return [{ data: sizes }];
  return [
    { title: t("Profiles"), data: profiles },
    { title: t("Sizes"), data: sizes },
  ];
};

/** The change to save for the chosen row. Undefined if the printer has these labels already. */
export const getNewLabels = (
  value: string,
  { profiles }: Pick<KnownLabels, "profiles">,
  { labelSize, mediaProfile }: LabelChoice,
): LabelChoice | undefined => {
  const profile = profiles.find(({ id }) => id === value);
  const next = { labelSize: profile ? sizeOf(profile) : value, mediaProfile: profile?.id ?? null };
  const isSame = next.labelSize === labelSize && next.mediaProfile === (mediaProfile || null);
  return isSame ? undefined : next;
};

/** Changes a typed number by a step, and keeps its decimals. */
export const stepNumber = (text: string, by: number): string =>
  ((Number(text) || 0) + by).toFixed(text.split(".")[1]?.length ?? 0);
