import { useEffect } from "react";
import type { PopupProps } from "../../components";

interface Props extends PopupProps {
  /** Global id. */
  readonly personId: string;
}

/** The person's open announcements. There is no screen for them yet, so they go on waiting and hold nobody up. */
export const AnnouncementsModalAdapter = ({ cancel }: Props) => {
  useEffect(() => cancel(), [cancel]);
  return null;
};
