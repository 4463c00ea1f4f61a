Pod::Spec.new do |s|
  s.name           = 'Wifi'
  s.version        = '1.0.0'
  s.summary        = 'The network that the device is in'
  s.license        = 'UNLICENSED'
  s.author         = 'Kevra'
  s.homepage       = 'https://kevra.example'
  s.platforms      = { :ios => '16.4' }
  s.swift_version  = '5.9'
  s.source         = { git: '' }
  s.static_framework = true
  s.dependency 'ExpoModulesCore'
  s.source_files = '**/*.swift'
  s.pod_target_xcconfig = { 'DEFINES_MODULE' => 'YES' }
end
