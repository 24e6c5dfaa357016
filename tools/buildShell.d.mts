export function buildShell(
  folder: string,
  options?: { standIn?: boolean; environment?: Record<string, string | undefined> }
): Promise<void>
