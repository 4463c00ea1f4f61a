import type { ComponentProps } from "react";
import { useCancelWithPerson } from "../../../components/portal/useCancelWithPerson";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";

/** One value of a setting, chosen by the admin who opened it and nobody after them. */
export const SettingDrawer = (props: ComponentProps<typeof SingleSelectDrawer<number>>) => {
  useCancelWithPerson(props);
  return <SingleSelectDrawer<number> {...props} />;
};
