/*
 * Turns the answers that an item offers into the label, icon and colour of radio buttons.
 */
import { checkIsIconName } from "../../../components";
import type { RadioOption } from "../../../components/RadioButtons";
import { formatColor } from "../../../components/theme";
import { getTexts } from "../../../listEngine/kit/texts";

/** One of the answers that an item offers. */
export interface ItemOption {
  readonly id: string;
  readonly value?: string | null;
  readonly localizedValues?:
    | readonly { readonly languageCode?: string | null; readonly localizedText?: string | null }[]
    | null;
  readonly icon?: string | null;
  readonly color?: string | null;
  readonly isActive?: boolean | null;
}

export const getOptionText = ({ value, localizedValues }: ItemOption): string =>
  getTexts(value, localizedValues).primary;

/**
 * The stored name is a free string. One that `checkIsIconName` refuses becomes undefined, so it
 * never reaches a button.
 */
export const getOptionIcon = ({ icon }: ItemOption) => (checkIsIconName(icon) ? icon : undefined);

/**
 * The id is the value, so options with equal texts stay distinct. `isActive` isn't looked at here:
 * callers filter first if they want inactive options left out.
 */
export const getSingleSelectOptions = (itemOptions: readonly ItemOption[]): readonly RadioOption<string>[] =>
  itemOptions.map((option) => ({
    value: option.id,
    label: getOptionText(option),
    icon: getOptionIcon(option),
    selectedBackgroundColor: formatColor(option.color),
  }));
