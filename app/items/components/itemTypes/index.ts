/*
 * Decides which React component answers an item, from the type name that the item carries. The
 * table covers the whole of `ItemTypeName`, so the compiler rejects it when a name has no control.
 * The lookup first asks whether the table itself holds the name, and a null, missing or unknown
 * one ends at `OpenEnded`, so callers get a component in every case.
 */
import { ITEM_TYPES, type ItemTypeName } from "../../../listEngine/itemTypes";
import { Asset } from "./Asset";
import { Checkmark } from "./Checkmark";
import { DatePicker } from "./DatePicker";
import { DateTime } from "./DateTime";
import { EmployeeSelect } from "./EmployeeSelect";
import { Formula } from "./Formula";
import { Measurement } from "./Measurement";
import { MultipleChoice } from "./MultipleChoice";
import { NumberType } from "./NumberType";
import { OpenEnded } from "./OpenEnded";
import { Photo } from "./Photo";
import { QrBarcode } from "./QrBarcode";
import { Rating } from "./Rating";
import { Signature } from "./Signature";
import { StopWatchContainer } from "./StopWatchContainer";
import { Sublist } from "./Sublist";
import type { ItemControl } from "./types";
import { YesNo } from "./YesNo";

/**
 * Several names can share a control, as the three ratings do, which then has to learn from its
 * props which one it serves. Being a plain object, the table also inherits names such as
 * "constructor"; the `Object.hasOwn` check keeps those from being taken for controls.
 */
const controls: Readonly<Record<ItemTypeName, ItemControl>> = {
  [ITEM_TYPES.ASSETS]: Asset,
  [ITEM_TYPES.BARCODE]: QrBarcode,
  [ITEM_TYPES.CHECKMARK]: Checkmark,
  [ITEM_TYPES.DATE]: DatePicker,
  [ITEM_TYPES.DATE_TIME]: DateTime,
  [ITEM_TYPES.EMPLOYEE]: EmployeeSelect,
  [ITEM_TYPES.FORMULA]: Formula,
  [ITEM_TYPES.FREE_RESPONSE]: OpenEnded,
  [ITEM_TYPES.MEASUREMENT]: Measurement,
  [ITEM_TYPES.MULTIPLE_CHOICE]: MultipleChoice,
  [ITEM_TYPES.NUMBER]: NumberType,
  [ITEM_TYPES.PERSON]: EmployeeSelect,
  [ITEM_TYPES.PHOTO]: Photo,
  [ITEM_TYPES.QR_CODE]: QrBarcode,
  [ITEM_TYPES.RATING_1_5]: Rating,
  [ITEM_TYPES.RATING_1_10]: Rating,
  [ITEM_TYPES.RATING_CUSTOM]: Rating,
  [ITEM_TYPES.SHORT_ENTRY]: OpenEnded,
  [ITEM_TYPES.SIGNATURE]: Signature,
  [ITEM_TYPES.STOPWATCH]: StopWatchContainer,
  [ITEM_TYPES.SUBTITLE]: OpenEnded,
  [ITEM_TYPES.SUB_LIST]: Sublist,
  [ITEM_TYPES.TEXT]: OpenEnded,
  [ITEM_TYPES.TIME]: DateTime,
  [ITEM_TYPES.YES_NO]: YesNo,
};

/** The control for answers of this type. A type that this version doesn't know takes text. */
export const getItemTypeComponent = (type: string | null | undefined): ItemControl =>
  Object.hasOwn(controls, type ?? "") ? controls[type as ItemTypeName] : OpenEnded;
