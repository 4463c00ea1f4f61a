import type { IconName } from "../../components";
import { SubListType } from "../../database/entities/lists";

export const getListIconBySubType = (subListType: string | null | undefined): IconName =>
  subListType === SubListType.Audit ? "clipboard-search-outline" : "clipboard-check-outline";
