const TABLE = Uint16Array.from({ length: 256 }, (_, byte) => {
  let crc = byte << 8;
  for (let bit = 0; bit < 8; bit += 1) crc = crc & 0x8000 ? (crc << 1) ^ 0x1021 : crc << 1;
  return crc;
});

/** The check value by which a printer tells whether a text of Base64 has arrived whole. */
export const crc16ccitt = (text: string): number => {
  let crc = 0;
  for (let at = 0; at < text.length; at += 1)
    crc = ((crc << 8) ^ (TABLE[(crc >>> 8) ^ text.charCodeAt(at)] ?? 0)) & 0xffff;
  return crc;
};
