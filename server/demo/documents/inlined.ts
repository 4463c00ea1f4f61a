/** The bytes of a file that the build has written into the script as a `data:` address. */
export const readInlined = (address: string): Buffer =>
  Buffer.from(address.slice(address.indexOf(",") + 1), "base64");
