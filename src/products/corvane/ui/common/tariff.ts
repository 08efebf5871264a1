import { appDomain } from '#core/system/appDomain';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** Whether the tariff of the selected tracker holds a service, and it is enabled. */
export function isInTariff(serviceId: string): boolean {
  const { app } = appDomain;
  return Boolean(app.getRateManager().getEnabledService(app.getTracker(), serviceId));
}

/**
 * Shows the rows of a menu that need a service only if the tariff holds it. The others go at once: it is opening.
 * `services` has it by the row's value.
 */
export function showRowsByTariff(menu: BaseUIControl, services: Record<string, string>): void {
  for (const [value, serviceId] of Object.entries(services)) {
    const isShown = isInTariff(serviceId);
    for (const row of menu.findUI(`[data-data="${value}"]`)) row.setVisible(isShown, true);
  }
}
