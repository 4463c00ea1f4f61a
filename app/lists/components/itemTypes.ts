import type { ComponentType } from "react";
import { Checkmark } from "./Checkmark";
import type { ItemControlProps } from "./itemChange";
import { OpenEnded } from "./OpenEnded";
import { UnavailableItem } from "./UnavailableItem";
import { YesNo } from "./YesNo";

interface ItemType {
  readonly control: ComponentType<ItemControlProps>;
  /** Needs the whole width, below the prompt. */
  readonly isWide?: boolean;
}

const itemTypes: Readonly<Record<string, ItemType>> = {
  CHECKMARK: { control: Checkmark },
  YES_NO: { control: YesNo },
  SHORT_ENTRY: { control: OpenEnded, isWide: true },
  FREE_RESPONSE: { control: OpenEnded, isWide: true },
};

const unavailable: ItemType = { control: UnavailableItem, isWide: true };

/** What answers an item of a type. */
export const getItemType = (type: string | null | undefined): ItemType =>
  itemTypes[type ?? ""] ?? unavailable;
