import { crashReporter } from "../../platform/crashReporter";

const attributes: Record<string, string> = {};

/** What is known of this run beside its configuration, and told with it. */
export const getLogAttributes = (): Readonly<Record<string, string>> => attributes;

export const skarvSetStringForKey = (value: string, key: string): void => {
  if (typeof value !== "string") throw new Error("Invalid value to skarvSetStringForKey");
  if (typeof key !== "string") throw new Error("Invalid key to skarvSetStringForKey");
  attributes[key] = value;
  crashReporter.setAttributes({ [key]: value });
};
