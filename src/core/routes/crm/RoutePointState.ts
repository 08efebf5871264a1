/** The points of the account service's routes have the states of all route points. */
export { RoutePointState } from '#core/routes/RoutePointState';
