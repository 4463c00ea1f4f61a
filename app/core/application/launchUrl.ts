import { links } from "../../platform/links";

let launchUrl: string | null = null;

/** For whoever follows it: the platform gives it once. */
export const takeLaunchUrl = async (): Promise<string | null> => {
  const url = await links.launchUrl();
  launchUrl ??= url;
  return url;
};

/** With what the application was started, or null. */
export const getLaunchUrl = (): string | null => launchUrl;
