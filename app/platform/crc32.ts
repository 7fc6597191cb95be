/** The usual CRC-32 of zip files, as a signed number. Of each value only the low eight bits count. */
export function crc32(bytes: Iterable<number>) {
  let crc = -1;
  for (const value of bytes) {
    crc ^= value & 0xff;
    for (let bit = 0; bit < 8; bit++) crc = (crc >>> 1) ^ (crc & 1 ? 0xedb88320 : 0);
  }
  return ~crc;
}
