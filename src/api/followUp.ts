import { post } from './endpoint'
import type { Ids, NestedList, NoFields, Paging } from './endpoint'
import type { CustomerAttachment, FollowUpForm, Landmark, LandmarkForm } from './records/customer'

// Landmarks
/** Returns the id of the new landmark. */
export const addContactMap = post<LandmarkForm, number>('/emp/customer/addContactMap')
export const deleteContactMap = post<{ ids: Ids }>('/emp/customer/deleteContactMap')
export const editContactMap = post<LandmarkForm & { id: number }>('/emp/customer/editContactMap')
export const getContactMapDetail = post<{ id: number }, Landmark>('/emp/customer/getContactMapDetail')
export const getContactMapList =
  post<Paging & NearbySearch | { cids: Ids }, NestedList<Landmark>>('/emp/customer/getContactMapList')

// Follow-ups
export const addFollowUp = post<FollowUpForm>('/emp/customer/addFollowUp')
export const deleteFollowUp = post<{ ids: Ids }>('/emp/customer/deleteFollowUp')
export const editFollowUp = post<FollowUpForm & { id: number }>('/emp/customer/editFollowUp')
export const getFollowUp = post('/emp/customer/getFollowUp')
export const getFollowUpList = post('/emp/customer/getFollowUpList')

// What is attached to them
/** Takes one picture as the file "file". */
export const customerUpload = post<NoFields, CustomerAttachment[]>('/emp/customer/upload')
export const deleteAttach = post<{ ids: Ids }>('/emp/customer/deleteAttach')
export const uploadAudio = post('/emp/customer/uploadAudio')
export const deleteAudio = post('/emp/customer/deleteAudio')

// Routes
export const getRoutePlan = post<RouteRequest, RoutePlan>('/emp/customer/getRoutePlan')

/** Searches landmarks around a place. A text that is not searched for is empty. */
export interface NearbySearch {
  nearby: 1
  lat: number
  lng: number
  /** Labels of customer states joined by ",", empty for all. */
  state: string
  /** The landmark's name. */
  value: string
  cnumber: string
  cname: string
}

export interface RouteRequest {
  slat: number
  slng: number
  elat: number
  elng: number
  /** The points between start and end as "latitude,longitude", joined by ";". */
  waypoints: string
}

/**
 * A `polyline` begins with the latitude and longitude of its first point, in degrees. Each further number is the difference
 * from the number two places before it, in millionths of a degree.
 */
export interface RoutePlan { result?: { routes: { polyline: number[] }[] } | null }
